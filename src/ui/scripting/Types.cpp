/*
 * Asks for the type objects of the two image localization components and creates one
 * ImageLocalizer, which gives the sprites and textures below an instance their localization
 * component and lets a widget be set as its component's target.
 */
#include "ui/scripting/Types.h"

#include "engine/scene/Node.h"
#include "ui/base/UIQuestions.h"
#include "ui/scripting/ImageLocalization.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UITexture.h"

namespace ui {
namespace {

class ImageMarks : public ImageLocalizer {
public:
    void SetTargetImage(UIWidget& image) override {
        if (auto* texts = image.GetNode().GetComponent<ImageLocalizationEx>()) texts->SetTargetImage(&image);
    }
    void MarkImages(engine::Node& instance) override {
        for (const UIBasicSprite* image : instance.GetComponentsInChildren<UIBasicSprite>(true)) {
            const bool hasTexts =
                image->GetType().Is(engine::TypeOf<UISprite>()) || image->GetType().Is(engine::TypeOf<UITexture>());
            // An image that already has the component keeps it and its root, so marking the same
            // instance twice changes nothing.
            if (!hasTexts || image->GetNode().GetComponent<ImageLocalizationEx>()) continue;
            image->GetNode().AddComponent<ImageLocalizationEx>()->root = &instance.GetTransform();
        }
    }

private:
    core::Provided<ImageLocalizer> provided_{*this};
};

}  // namespace

void RegisterScriptingTypes() {
    engine::TypeOf<ImageLocalizationEx>();
    engine::TypeOf<ImageLocalization>();
    static ImageMarks marks;
}

}  // namespace ui
