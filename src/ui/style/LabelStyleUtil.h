#pragma once

#include <string>
#include <string_view>

#include "ui/style/LabelStyle.h"

namespace engine {
class Component;
class Font;
class Node;
}  // namespace engine

namespace ui {

class UIFont;

/// The styles of the present language, and how a label finds its own.
///
/// A label is known by its place in its template and the text that it has there, such as "mainpanel.Bg.Title_Hello",
/// and by the hash of that. Main thread only.
class LabelStyleUtil {
public:
    /// Never none.
    static UILabelStyleSysData& CurrentStyles() { return *s_styleTable; }
    /// Takes the language's table; without a stream there are no styles.
    static bool InitData(core::QelmarStream* stream);

    // ---- Styles ----

    /// Does nothing without such a style, or for a label of the other kind.
    static bool ApplyStyle(int hashId, engine::Transform& transform);
    static bool HasStyle(int hashId) { return CurrentStyles().Find(hashId) != nullptr; }
    static void RemoveStyle(int hashId) { CurrentStyles().m_allLabelDatas.erase(hashId); }
    /// False, and an error in the log, for one whose number isn't that of its path or belongs to another path.
    static bool CanWriteStyle(const UILabelStyleMainData& entry);
    static bool AddOrReplaceStyle(const UILabelStyleSysData::Entry& entry);
    /// Always none: styles can't set these fonts.
    static UIFont* GetBitmapFont(const std::string& /*name*/) { return nullptr; }
    /// Always none.
    static std::vector<LabelStyleCompareResult> CollectCompareResults(const engine::Node* /*object*/) { return {}; }

    // ---- Labels ----

    static bool HasLabelComponent(const engine::Transform& transform);
    /// False, and an error in the log, where a node above has no name.
    static bool BuildLabelKey(engine::Component& label, const engine::Transform* root, std::string& key,
                              std::string_view prefix = {});
    /// 0 on failure.
    static int GetLabelHash(engine::Component& label, const engine::Transform* root);
    static int GetMarkHash(const engine::Transform& transform, const engine::Transform* root);
    /// Numbers in templates and tables depend on it.
    static int HashKey(std::string_view text);

    // ---- Tables ----

    static std::shared_ptr<UILabelStyleSysData> ReadStyles(core::QelmarStream& stream);
    static bool WriteCurrentStyles(core::QelmarStream& stream) { return CurrentStyles().WriteData(stream); }

    // Tools keep a table as JSON, one file for each language. A missing or broken one gives an empty table.
    static std::string GetStyleFilePath(std::string language);
    static std::shared_ptr<UILabelStyleSysData> LoadStylesFromFile(const std::string& path);
    static std::shared_ptr<UILabelStyleSysData> LoadLanguageStyles(const std::string& language);
    static bool WriteLanguageStyles(const std::string& language, core::QelmarStream& stream);
    /// `sync` takes the list anew from the map.
    static bool SaveStylesToFile(UILabelStyleSysData& table, const std::string& path, bool sync);
    static bool SaveCurrentStyles();

private:
    static bool AppendParentPath(const engine::Transform& node, const engine::Transform* root, std::string& key);

    static inline std::shared_ptr<UILabelStyleSysData> s_styleTable = std::make_shared<UILabelStyleSysData>();
};

}  // namespace ui
