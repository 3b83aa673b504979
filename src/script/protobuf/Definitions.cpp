/*
 * Turns .proto texts into message types at run time. Load checks the nesting, parses, and builds
 * the result in the pool as a file that depends on all files usable so far; Create makes messages
 * from what the pool holds. Mistakes found by the parser and the pool go to one FirstMistake,
 * whose Check throws, so a text is recorded only once it was built.
 */
#include "script/protobuf/Definitions.h"

#include <algorithm>

#include <google/protobuf/compiler/parser.h>
#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include "engine/log/Error.h"

namespace script {

namespace protobuf = google::protobuf;
using protobuf::DescriptorPool;

namespace {

/// Keeps the first mistake of a text: the others tend to follow from it.
class FirstMistake : public protobuf::io::ErrorCollector, public DescriptorPool::ErrorCollector {
public:
    /// In the text itself. Lines count from 0.
    void AddError(int line, int, const std::string& message) override {
        if (text_.empty()) text_ = (line < 0 ? "" : "line " + std::to_string(line + 1) + ": ") + message;
    }
    /// In what it means.
    void AddError(const std::string&, const std::string& element, const protobuf::Message* where, ErrorLocation part,
                  const std::string& message) override {
        int line, column;
        const bool isFound = places.Find(where, part, &line, &column);
        // Without a place, the element's name stands in for the line.
        AddError(line, column,
                 (isFound ? "" : element + ": ") + message + (part == TYPE || part == OPTION_NAME ? hint : ""));
    }
    void Explain(const char* why) { text_ += why; }
    void Check() const {
        if (!text_.empty()) throw engine::DataError(text_);
    }

    protobuf::compiler::SourceLocationTable places;
    std::string hint;  ///< for types and options that nobody knows

private:
    std::string text_;
};

/// The library calls itself for each of them, and has no limit.
void CheckBrackets(std::string_view text) {
    FirstMistake unused;
    protobuf::io::ArrayInputStream stream(text.data(), static_cast<int>(text.size()));
    protobuf::io::Tokenizer tokenizer(&stream, &unused);
    int braces = 0, angles = 0;
    while (tokenizer.Next()) {
        const std::string& token = tokenizer.current().text;
        // A stray closing bracket can't push a count below 0 and so hide later depth. 60 braces
        // with 41 angles open make 101, which throws.
        braces = std::max(0, braces + (token == "{") - (token == "}"));
        angles = std::max(0, angles + (token == "<") - (token == ">"));
        if (braces + angles > 100) throw engine::DataError("more than 100 brackets lie within each other");
    }
}

}  // namespace

void Definitions::Load(std::string_view text) {
    CheckBrackets(text);
    FirstMistake mistake;
    protobuf::io::ArrayInputStream stream(text.data(), static_cast<int>(text.size()));
    protobuf::io::Tokenizer tokenizer(&stream, &mistake);
    protobuf::compiler::Parser parser;
    parser.RecordErrorsTo(&mistake);
    parser.RecordSourceLocationsTo(&mistake.places);
    protobuf::FileDescriptorProto file;
    if (!parser.Parse(&tokenizer, &file) && text.find("syntax") == text.npos)
        mistake.Explain(" Without a line for the syntax, a text is proto 2.");
    mistake.Check();
    file.clear_options();  // for other tools; only "lite" texts may import "lite" ones
    // Places in the text would make equal definitions differ after a mere change of layout.
    file.clear_source_code_info();
    const std::string definition = file.SerializeAsString();
    if (known_.contains(definition)) return;

    for (const std::string& import : file.dependency()) {
        if (DescriptorPool::generated_pool()->FindFileByName(import))
            files_.insert(import);
        else
            mistake.hint += " Was " + import + " loaded, which this text imports?";
    }
    file.clear_dependency();
    // These two hold indexes into the list of dependencies, which is replaced here.
    file.clear_public_dependency();
    file.clear_weak_dependency();
    for (const std::string& known : files_) file.add_dependency(known);
    // known_ grows only on success, so the first text is "text 1", and a failed one leaves its
    // name to the next.
    file.set_name("text " + std::to_string(known_.size() + 1));
    pool_.BuildFileCollectingErrors(file, &mistake);
    mistake.Check();
    files_.insert(file.name());
    known_.insert(definition);
}

std::unique_ptr<protobuf::Message> Definitions::Create(const std::string& name) {
    const protobuf::Descriptor* type = pool_.FindMessageTypeByName(name);
    if (!type) throw engine::ArgumentError("no text that was loaded defines the message " + name);
    // The factory keeps the prototype; New makes a separate message that the caller owns.
    return std::unique_ptr<protobuf::Message>(factory_.GetPrototype(type)->New());
}

}  // namespace script
