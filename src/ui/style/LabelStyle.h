#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/objects/Type.h"
#include "ui/base/UIEnums.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Transform;
}

/// How a language wants single labels of the interface's templates to look and to lie.
///
/// A table of such styles travels in each language's resource, in binary form. Tools keep it as JSON, whose keys are
/// the described fields.
namespace ui {

enum class LabelStyleTargetType : int { eLable = 0, eLabelEx = 1 };

/// A field that differs between two records.
struct LabelStyleDiff {
    std::string name, kind, displayName;
    bool flag = true;
};

class UILabelStyleMainData;
/// For tools that compare a label with its style. Nobody collects them, see LabelStyleUtil::CollectCompareResults.
struct LabelStyleCompareResult {
    int number = 0;
    std::string path;
    engine::Handle<engine::Transform> label;
    std::vector<LabelStyleDiff> diffs;
    std::shared_ptr<UILabelStyleMainData> style;
};

class UILabelStyleAdjustBaseData : public engine::Record {
    ENGINE_TYPE(UILabelStyleAdjustBaseData);

public:
    virtual bool ReadData(core::QelmarStream& /*stream*/) { return true; }
    virtual bool WriteData(core::QelmarStream& /*stream*/) { return true; }
    /// Appends what differs from the other record; everything where there is none.
    virtual void CollectDiffs(const UILabelStyleAdjustBaseData* /*other*/,
                              std::vector<LabelStyleDiff>& /*diffs*/) const {}
};

/// Everything that a style sets. Fields that start with "Effect" are for a UILabelExt, `effect...`, the gradient and
/// `overflowWidth` for a UILabel, all others for both.
class UILabelStylePropData : public UILabelStyleAdjustBaseData {
    ENGINE_TYPE(UILabelStylePropData);

public:
    LabelStyleTargetType eType = LabelStyleTargetType::eLable;
    engine::Vector3 mPos;
    engine::Quaternion mRot;
    bool mTrueFont = true;  ///< one of the engine's, which are the only ones that a style can set
    std::string mFontName;  ///< empty for no font
    int fontSize = 0;
    TextAlignment alignment = TextAlignment::eA_Automatic;
    LabelEffect effectStyle = LabelEffect::eNone;
    engine::Color effectColor{0, 0, 0, 0.5f};
    engine::Vector2 effectDistance{1, 1};
    LabelOverflow overflowMethod = LabelOverflow::eShrinkContent;
    bool applyGradient = false;
    engine::Color gradientTop = engine::kWhite, gradientBottom{0.7f, 0.7f, 0.7f, 1};
    int spacingX = 0, spacingY = 0;
    bool useFloatSpacing = false;
    float floatSpacingX = 0, floatSpacingY = 0;
    bool overflowEllipsis = false;
    int overflowWidth = 0;
    engine::Color color = engine::kWhite;
    bool grayState = false;
    Pivot pivot = Pivot::eCenter;
    int width = 100, height = 100;
    float aspectRatio = 1;
    int depth = 0;
    bool autoResizeBoxCollider = false;
    bool EffectShadow = false;
    engine::Color EffectShaodwColor;
    int EffectShadowDensityX = 0, EffectShadowDensityY = 0;
    engine::Vector2 EffectShadowDistance, EffectShadowSize;
    bool EffectOutline = false;
    engine::Color EffectOutlineColor;
    int EffectOutlineDensityX = 0, EffectOutlineDensityY = 0;
    engine::Vector2 EffectOutlineSize;
    bool EffectGradient = false;
    engine::Color EffectGradientColorUp;
    bool EffectCenter = false;  ///< not in the binary form
    engine::Color EffectGradientColorCenter;
    float EffectCenterPos = 0;
    engine::Color EffectGradientColorDown;

    /// Writes the style to the label on the node, if that is of the right kind.
    bool Apply(engine::Transform& transform) const;
    /// Takes the style from the label on the node.
    bool Capture(engine::Transform& transform);

    bool ReadData(core::QelmarStream& stream) override;
    bool WriteData(core::QelmarStream& stream) override;
    void CollectDiffs(const UILabelStyleAdjustBaseData* other, std::vector<LabelStyleDiff>& diffs) const override;

private:
    void Transfer(core::QelmarStream& stream);
};

/// The style of one label.
class UILabelStyleMainData : public UILabelStyleAdjustBaseData {
    ENGINE_TYPE(UILabelStyleMainData);

public:
    int m_version = 0;
    int m_hashID = 0;  ///< of `m_objPath`; 0 for none
    std::shared_ptr<UILabelStylePropData> m_styleInfo = std::make_shared<UILabelStylePropData>();
    std::string m_objPath;  ///< where the label stands in its template, see LabelStyleUtil; not in the binary form

    bool Apply(engine::Transform& transform) const { return m_styleInfo->Apply(transform); }
    bool Capture(engine::Transform& transform) { return m_styleInfo->Capture(transform); }
    bool ReadData(core::QelmarStream& stream) override;
    bool WriteData(core::QelmarStream& stream) override;
};

/// Kept in tables, and always empty.
class UILabelStyleFontData : public UILabelStyleAdjustBaseData {
    ENGINE_TYPE(UILabelStyleFontData);
};

/// The styles of a language.
class UILabelStyleSysData : public UILabelStyleAdjustBaseData {
    ENGINE_TYPE(UILabelStyleSysData);

public:
    using Entry = std::shared_ptr<UILabelStyleMainData>;

    /// As JSON has them. The two functions below keep list and map in step.
    std::vector<Entry> m_allLabelListDatas;
    std::shared_ptr<UILabelStyleFontData> m_allFontDatas = std::make_shared<UILabelStyleFontData>();
    std::map<int, Entry> m_allLabelDatas;  ///< by `m_hashID`

    void SyncListFromMap();
    /// Of entries with the same number, the last one stays.
    void SyncMapFromList();
    const UILabelStyleMainData* Find(int hashId) const;

    bool ReadData(core::QelmarStream& stream) override;
    bool WriteData(core::QelmarStream& stream) override;
};

}  // namespace ui
