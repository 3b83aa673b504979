/*
 * Asks for the type of each listed component and timeline clip, which makes them known under the
 * names in their ENGINE_DEFINE. A class that stored data or scripts are to find by name needs a
 * line here as well.
 */
#include "ui/effects/Types.h"

#include "ui/effects/CameraEffects.h"
#include "ui/effects/FilterScript.h"
#include "ui/effects/ModelEffects.h"
#include "ui/effects/PanelEffects.h"
#include "ui/effects/SpriteEffects.h"

namespace ui {

void RegisterEffectTypes() {
    engine::TypeOf<FilterScript>();
    engine::TypeOf<TweenPosAsset>();
    engine::TypeOf<UISpriteAnimAsset>();
    engine::TypeOf<MyUISliderAsset>();
    engine::TypeOf<SpriteFill>();
    engine::TypeOf<SpriteUV>();
    engine::TypeOf<UILayer>();
    engine::TypeOf<UIEffectClip>();
    engine::TypeOf<UIEffectSortOrderBind>();
    engine::TypeOf<ChangeEffectRenderQ>();
    engine::TypeOf<UIMaterial>();
    engine::TypeOf<ModelSinMotion>();
    engine::TypeOf<MyRenderItem>();
    engine::TypeOf<TextureBlurEffect>();
    engine::TypeOf<MonsterWarnEffect>();
}

}  // namespace ui
