/*
 * Connects label styles to the rest of the program. It registers the types, has labels marked with
 * their style numbers when a template is prepared or a UILabelExt wakes, and has the style table
 * replaced when language data is read. UILabelMark later applies a style by the number stored
 * here.
 */
#include "ui/style/Types.h"

#include "core/language/Localization.h"
#include "core/service/Provided.h"
#include "engine/scene/Node.h"
#include "resource/template/LanguageMarks.h"
#include "ui/base/UIQuestions.h"
#include "ui/label/UILabel.h"
#include "ui/label/UILabelExt.h"
#include "ui/style/LabelLocalization.h"
#include "ui/style/LabelStyleUtil.h"
#include "ui/style/UILabelMark.h"

namespace ui {
namespace {

/// Notes the number of its style beside the label.
void Mark(engine::Component& label, const engine::Transform* root) {
    // A failed hash stores 0, which UILabelMark::Apply passes over.
    label.GetNode().GetOrAddComponent<UILabelMark>()->m_hashID = LabelStyleUtil::GetLabelHash(label, root);
}

/// Marks the labels of new templates.
class LabelMarks : public resource::LanguageMarks {
    void MarkLabels(engine::Node& instance) override {
        for (UILabel* label : instance.GetComponentsInChildren<UILabel>(true)) {
            // Comes before Mark because the key takes its text from this component where there is
            // one.
            label->GetNode().GetOrAddComponent<LabelLocalization>()->PrefabText();
            Mark(*label, &instance.GetTransform());
        }
        for (UILabelExt* label : instance.GetComponentsInChildren<UILabelExt>(true))
            Mark(*label, &instance.GetTransform());
    }
    void MarkImages(engine::Node& instance) override { core::Ask<ImageLocalizer>().MarkImages(instance); }
};

}  // namespace

void RegisterStyleTypes() {
    engine::TypeOf<UILabelMark>();
    engine::TypeOf<LabelLocalization>();
    engine::TypeOf<UILabelStyleSysData>();
    engine::TypeOf<UILabelStyleMainData>();
    engine::TypeOf<UILabelStylePropData>();
    // Static, as both are needed after this function returns. The marks are made first and so
    // destroyed last, after the object built on them.
    static LabelMarks marks;
    static core::Provided<resource::LanguageMarks> provided(marks);
    UILabelExt::WhenAwake = +[](UILabelExt& label) { Mark(label, label.prefab_root.Get()); };
    core::Localization::ReadLabelStyles = [](core::QelmarStream& stream) { LabelStyleUtil::InitData(&stream); };
}

}  // namespace ui
