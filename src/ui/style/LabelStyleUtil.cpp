/*
 * Gives a label a number made from its path and text, and finds and applies its style by that
 * number in one shared table. InitData swaps the table; marks keep just the number, so their next
 * Apply uses the new one. Two paths can hash to one number, so a style is checked for a clash
 * before it is added.
 */
#include "ui/style/LabelStyleUtil.h"

#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"
#include "ui/label/UILabel.h"
#include "ui/label/UILabelExt.h"
#include "ui/style/LabelLocalization.h"
#include "ui/style/UILabelMark.h"

namespace ui {

using engine::Log::Error;

// ---- The mark ----

ENGINE_DEFINE(UILabelMark, engine::Component, "UILabelMark") {
    type.Stored("m_hashID", &UILabelMark::m_hashID).Method("Apply", &UILabelMark::Apply);
}

bool UILabelMark::StyleEnable() const {
    return LabelStyleUtil::HasStyle(m_hashID);
}
void UILabelMark::Apply() {
    if (m_hashID != 0) LabelStyleUtil::ApplyStyle(m_hashID, GetTransform());
}

// ---- Styles ----

bool LabelStyleUtil::InitData(core::QelmarStream* stream) {
    // The old table goes when its last owner lets go, so a reference from CurrentStyles must not
    // be kept across this call.
    s_styleTable = stream ? ReadStyles(*stream) : std::make_shared<UILabelStyleSysData>();
    return true;
}

std::shared_ptr<UILabelStyleSysData> LabelStyleUtil::ReadStyles(core::QelmarStream& stream) {
    auto table = std::make_shared<UILabelStyleSysData>();
    table->ReadData(stream);
    return table;
}

bool LabelStyleUtil::ApplyStyle(int hashId, engine::Transform& transform) {
    const UILabelStyleMainData* entry = CurrentStyles().Find(hashId);
    if (entry && HasLabelComponent(transform)) entry->Apply(transform);
    return true;
}

namespace {

/// A style with the same number for another path stands in the way.
bool IsTaken(const UILabelStyleMainData& entry) {
    // Different paths can share a number: "Aa" and "BB" both hash to 2112. The same path again is
    // a replacement, not a clash.
    const UILabelStyleMainData* other = LabelStyleUtil::CurrentStyles().Find(entry.m_hashID);
    if (!other || other->m_objPath == entry.m_objPath) return false;
    Error("已经存在相同的guid，无法写入！！" + std::to_string(entry.m_hashID) + "(" + entry.m_objPath + "--" +
          other->m_objPath);
    return true;
}

}  // namespace

bool LabelStyleUtil::CanWriteStyle(const UILabelStyleMainData& entry) {
    if (entry.m_hashID == 0) {
        Error("hash 数值为0，无法写入！！");
        return false;
    }
    // AddOrReplaceStyle doesn't compare these two, so an entry whose path was changed without its
    // number is caught here alone.
    if (entry.m_hashID != HashKey(entry.m_objPath)) {
        Error("数据hashid 和 label路径字符串hash值不匹配！！" + entry.m_objPath);
        return false;
    }
    return !IsTaken(entry);
}

bool LabelStyleUtil::AddOrReplaceStyle(const UILabelStyleSysData::Entry& entry) {
    if (entry->m_hashID == 0) Error("guid 数值为0，无法写入！！");
    if (entry->m_hashID == 0 || IsTaken(*entry)) return false;
    // After IsTaken, a style that is overwritten here has the same path.
    CurrentStyles().m_allLabelDatas[entry->m_hashID] = entry;
    return true;
}

// ---- Labels ----

bool LabelStyleUtil::HasLabelComponent(const engine::Transform& transform) {
    const engine::Node& node = transform.GetNode();
    return node.GetComponent<UILabel>() || node.GetComponent<UILabelExt>();
}

int LabelStyleUtil::HashKey(std::string_view text) {
    // Unsigned, so that overflow wraps; the result can be negative as an int. "ab" gives 97 * 31 +
    // 98 = 3105. UTF-16 units are counted, not UTF-8 bytes, and an empty text gives 0, the number
    // that stands for none.
    std::uint32_t hash = 0;
    for (char16_t unit : engine::ToUtf16(text)) hash = hash * 31 + unit;
    return static_cast<int>(hash);
}

bool LabelStyleUtil::AppendParentPath(const engine::Transform& node, const engine::Transform* root, std::string& key) {
    const engine::Transform* parent = node.Parent();
    if (!root && !parent) key += engine::ToLower(node.GetNode().name) + ".";
    if (!parent || parent == root) return true;
    const std::string& name = parent->GetNode().name;
    if (name.empty()) {
        Error("父节点名字为空！" + node.GetNode().name);
        return false;
    }
    // Goes up before it adds a name, so names stand from the top down. For a label in Bg right
    // below the root, the inner call stops at the root and this one then adds "Bg.".
    AppendParentPath(*parent, root, key);
    key += name + ".";
    return true;
}

bool LabelStyleUtil::BuildLabelKey(engine::Component& label, const engine::Transform* root, std::string& key,
                                   std::string_view prefix) {
    engine::Node& node = label.GetNode();
    key = prefix;
    if (prefix.empty() && root) key = engine::ToLower(root->GetNode().name) + ".";
    if (!AppendParentPath(node.GetTransform(), root, key)) return false;
    key += node.name;
    // LabelLocalization is asked first, so its text counts even where the UILabel has another by
    // now. With neither component the key ends at the node's name.
    if (auto* localization = node.GetComponent<LabelLocalization>())
        key += "_" + localization->PrefabText();
    else if (auto* own = node.GetComponent<UILabel>())
        key += "_" + own->text();
    if (key.empty()) Error("节点名字为空！" + node.name);
    return !key.empty();
}

int LabelStyleUtil::GetLabelHash(engine::Component& label, const engine::Transform* root) {
    std::string key;
    if (BuildLabelKey(label, root, key)) return HashKey(key);
    Error("获取UILabel hash数值异常!!  " + (root ? root->GetNode().name : "") + "(" + label.GetNode().name);
    return 0;
}

int LabelStyleUtil::GetMarkHash(const engine::Transform& transform, const engine::Transform* root) {
    const engine::Node& node = transform.GetNode();
    const UILabelMark* mark = node.GetComponent<UILabelMark>();
    // A node without a mark gives 0 quietly; a mark that holds 0 is logged.
    if (mark && mark->m_hashID == 0)
        Error("获取UILabel hashID数值异常,UILabelMark中标记为0!!  " + (root ? root->GetNode().name : "") + "(" +
              node.name);
    return mark ? mark->m_hashID : 0;
}

}  // namespace ui
