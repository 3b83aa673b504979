/*
 * Names the option component types to the engine and sets the callback through which
 * CustomAnimationInst hands effect data to a controller.
 */
#include "render/option/Types.h"

#include "render/option/CustomAnimationController.h"
#include "render/option/GameObjectOption2D.h"
#include "resource/template/TemplateInsts.h"

void render::RegisterOptionTypes() {
    engine::TypeOf<CustomAnimationController>();
    engine::TypeOf<GameObjectOption>();
    engine::TypeOf<GameObjectOption2D>();

    resource::CustomAnimationInst::SetAnimationData =
        +[](engine::Component& controller, const std::shared_ptr<data::MergedEffectData>& effect) {
            // The cast is unchecked, so the component passed in must be a
            // CustomAnimationController.
            static_cast<CustomAnimationController&>(controller).Bind(effect);
        };
}
