#pragma once

namespace engine {
class Node;
}

namespace resource {

/// What the user interface does to new copies of its templates, where a language is set. It finds labels and
/// pictures below the node, inactive ones too. Main thread only.
class LanguageMarks {
public:
    virtual ~LanguageMarks() = default;

    /// Has each label keep the text of its template, and marks it with the number of its style.
    virtual void MarkLabels(engine::Node& instance) = 0;
    /// Has each picture follow the language.
    virtual void MarkImages(engine::Node& instance) = 0;

    static LanguageMarks& Nobody();
};

}  // namespace resource
