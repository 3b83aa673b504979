/*
 * Moves label styles to and from a binary stream, describes their fields and compares them. A
 * table handles its entries one after another: version, number, then the style, whose Transfer
 * serves both directions. The descriptions carry the data for JSON and also drive CollectDiffs.
 * The binary form works on the map while JSON has only the list, so SyncMapFromList has to follow
 * a load from JSON, and SyncListFromMap has to precede saving to it.
 */
#include "ui/style/LabelStyle.h"

#include "engine/objects/Kinds.h"
#include "resource/stored/Transfer.h"

namespace resource {

// Enums travel as an int, whatever type lies under them. C++ wants both specialisations declared
// before Stored is first used with such a type.
template <class T>
requires std::is_enum_v<T>
struct Stored<T> {
    static void Transfer(core::QelmarStream& stream, T& value) {
        int number = static_cast<int>(value);
        resource::Transfer(stream, number);
        value = static_cast<T>(number);
    }
};
template <>
struct Stored<engine::Quaternion> {
    static void Transfer(core::QelmarStream& stream, engine::Quaternion& value) {
        resource::Transfer(stream, value, &core::QelmarStream::ReadQuaternion, &core::QelmarStream::WriteQuaternion);
    }
};

}  // namespace resource

namespace ui {

ENGINE_DEFINE(UILabelStyleAdjustBaseData, engine::Record, "UILabelStyleAdjustBaseData") {}
ENGINE_DEFINE(UILabelStylePropData, UILabelStyleAdjustBaseData, "UILabelStylePropData") {
    using Data = UILabelStylePropData;
    // JSON uses these names as keys and CollectDiffs finds the fields by them, so the spelling,
    // EffectShaodwColor included, is part of the stored form. A field left out here is neither
    // kept in JSON nor compared.
    type.Stored("eType", &Data::eType)
        .Stored("mPos", &Data::mPos)
        .Stored("mRot", &Data::mRot)
        .Stored("mTrueFont", &Data::mTrueFont)
        .Stored("mFontName", &Data::mFontName)
        .Stored("fontSize", &Data::fontSize)
        .Stored("alignment", &Data::alignment)
        .Stored("effectStyle", &Data::effectStyle)
        .Stored("effectColor", &Data::effectColor)
        .Stored("effectDistance", &Data::effectDistance)
        .Stored("overflowMethod", &Data::overflowMethod)
        .Stored("applyGradient", &Data::applyGradient)
        .Stored("gradientTop", &Data::gradientTop)
        .Stored("gradientBottom", &Data::gradientBottom)
        .Stored("spacingX", &Data::spacingX)
        .Stored("spacingY", &Data::spacingY)
        .Stored("useFloatSpacing", &Data::useFloatSpacing)
        .Stored("floatSpacingX", &Data::floatSpacingX)
        .Stored("floatSpacingY", &Data::floatSpacingY)
        .Stored("overflowEllipsis", &Data::overflowEllipsis)
        .Stored("overflowWidth", &Data::overflowWidth)
        .Stored("color", &Data::color)
        .Stored("grayState", &Data::grayState)
        .Stored("pivot", &Data::pivot)
        .Stored("width", &Data::width)
        .Stored("height", &Data::height)
        .Stored("aspectRatio", &Data::aspectRatio)
        .Stored("depth", &Data::depth)
        .Stored("autoResizeBoxCollider", &Data::autoResizeBoxCollider)
        .Stored("EffectShadow", &Data::EffectShadow)
        .Stored("EffectShaodwColor", &Data::EffectShaodwColor)
        .Stored("EffectShadowDensityX", &Data::EffectShadowDensityX)
        .Stored("EffectShadowDensityY", &Data::EffectShadowDensityY)
        .Stored("EffectShadowDistance", &Data::EffectShadowDistance)
        .Stored("EffectShadowSize", &Data::EffectShadowSize)
        .Stored("EffectOutline", &Data::EffectOutline)
        .Stored("EffectOutlineColor", &Data::EffectOutlineColor)
        .Stored("EffectOutlineDensityX", &Data::EffectOutlineDensityX)
        .Stored("EffectOutlineDensityY", &Data::EffectOutlineDensityY)
        .Stored("EffectOutlineSize", &Data::EffectOutlineSize)
        .Stored("EffectGradient", &Data::EffectGradient)
        .Stored("EffectGradientColorUp", &Data::EffectGradientColorUp)
        .Stored("EffectCenter", &Data::EffectCenter)
        .Stored("EffectGradientColorCenter", &Data::EffectGradientColorCenter)
        .Stored("EffectCenterPos", &Data::EffectCenterPos)
        .Stored("EffectGradientColorDown", &Data::EffectGradientColorDown);
}
ENGINE_DEFINE(UILabelStyleMainData, UILabelStyleAdjustBaseData, "UILabelStyleMainData") {
    type.Stored("m_version", &UILabelStyleMainData::m_version)
        .Stored("m_hashID", &UILabelStyleMainData::m_hashID)
        .Stored("m_styleInfo", &UILabelStyleMainData::m_styleInfo)
        .Stored("m_objPath", &UILabelStyleMainData::m_objPath);
}
ENGINE_DEFINE(UILabelStyleFontData, UILabelStyleAdjustBaseData, "UILabelStyleFontData") {}
ENGINE_DEFINE(UILabelStyleSysData, UILabelStyleAdjustBaseData, "UILabelStyleSysData") {
    type.Stored("m_allLabelListDatas", &UILabelStyleSysData::m_allLabelListDatas)
        .Stored("m_allFontDatas", &UILabelStyleSysData::m_allFontDatas);
}

/// The order of the binary form, which differs a little from that of the fields.
void UILabelStylePropData::Transfer(core::QelmarStream& stream) {
    // Reading and writing share this list, so a field added, removed or moved changes the layout
    // of stored tables. Unlike in the description, aspectRatio follows autoResizeBoxCollider
    // instead of preceding depth. EffectCenter is absent, and reading leaves it as it was, which
    // is false in a new record.
    resource::Transfer(stream, eType, mPos, mRot, mTrueFont, mFontName, fontSize, alignment, effectStyle, effectColor,
                       effectDistance, overflowMethod, applyGradient, gradientTop, gradientBottom, spacingX, spacingY,
                       useFloatSpacing, floatSpacingX, floatSpacingY, overflowEllipsis, overflowWidth, color, grayState,
                       pivot, width, height, depth, autoResizeBoxCollider, aspectRatio, EffectShadow, EffectShaodwColor,
                       EffectShadowDensityX, EffectShadowDensityY, EffectShadowDistance, EffectShadowSize,
                       EffectOutline, EffectOutlineColor, EffectOutlineDensityX, EffectOutlineDensityY,
                       EffectOutlineSize, EffectGradient, EffectGradientColorUp, EffectGradientColorCenter,
                       EffectCenterPos, EffectGradientColorDown);
}
bool UILabelStylePropData::ReadData(core::QelmarStream& stream) {
    Transfer(stream);
    return true;
}
bool UILabelStylePropData::WriteData(core::QelmarStream& stream) {
    Transfer(stream);
    return true;
}

void UILabelStylePropData::CollectDiffs(const UILabelStyleAdjustBaseData* other,
                                        std::vector<LabelStyleDiff>& diffs) const {
    for (const engine::Field& field : StaticType().fields) {
        // The other value is looked up by name in the other record's own type. As the loop follows
        // the description, a newly described field is compared without a change here.
        engine::Value theirs = other ? engine::GetField(other->GetType(), other, field.name) : engine::Value();
        if (engine::GetField(StaticType(), this, field.name) == theirs) continue;
        diffs.push_back({.name = field.name, .kind = "property", .displayName = field.name});
    }
}

bool UILabelStyleMainData::ReadData(core::QelmarStream& stream) {
    resource::Transfer(stream, m_version, m_hashID);
    // Reads into the record that is already there, so m_styleInfo must not be null.
    return m_styleInfo->ReadData(stream);
}
bool UILabelStyleMainData::WriteData(core::QelmarStream& stream) {
    resource::Transfer(stream, m_version, m_hashID);
    return m_styleInfo->WriteData(stream);
}

void UILabelStyleSysData::SyncListFromMap() {
    m_allLabelListDatas.clear();
    // List and map share the entries, so a changed style shows in both. Only additions, removals
    // and changed numbers need a sync. The list comes out by ascending number.
    for (const auto& [id, entry] : m_allLabelDatas) m_allLabelListDatas.push_back(entry);
}
void UILabelStyleSysData::SyncMapFromList() {
    m_allLabelDatas.clear();
    for (const Entry& entry : m_allLabelListDatas)
        if (entry) m_allLabelDatas[entry->m_hashID] = entry;
}
const UILabelStyleMainData* UILabelStyleSysData::Find(int hashId) const {
    auto found = m_allLabelDatas.find(hashId);
    // The caller gets no ownership: the pointer is good only while the table or another owner
    // keeps the entry.
    return found != m_allLabelDatas.end() ? found->second.get() : nullptr;
}

bool UILabelStyleSysData::ReadData(core::QelmarStream& stream) {
    // The sum fits the layout in Transfer with four bytes for a number and one for a flag: 8 for
    // version and number, 293 for the style's fixed fields, which leaves 2 for an empty font name.
    // It has to change along with that layout.
    constexpr std::size_t kSmallestEntry = 303;
    for (int left = resource::ReadCount(stream, kSmallestEntry); left > 0; --left) {
        auto entry = std::make_shared<UILabelStyleMainData>();
        entry->ReadData(stream);
        // The map isn't cleared first, so the entries join those already there, and one with a
        // known number replaces the earlier one.
        m_allLabelDatas[entry->m_hashID] = entry;
    }
    return true;
}
bool UILabelStyleSysData::WriteData(core::QelmarStream& stream) {
    stream.WriteInt(static_cast<int>(m_allLabelDatas.size()));
    // What is written is the entry's own number, not the map's key, so the two have to agree. Null
    // entries must not be in the map.
    for (const auto& [id, entry] : m_allLabelDatas) entry->WriteData(stream);
    return true;
}

}  // namespace ui
