#include "ui/triggers/Types.h"

#include "ui/triggers/ActiveAnimation.h"
#include "ui/triggers/AutoLayout.h"
#include "ui/triggers/CameraEffects.h"
#include "ui/triggers/ModelEffects.h"
#include "ui/triggers/PanelEffects.h"
#include "ui/triggers/SpriteEffects.h"
#include "ui/triggers/UIAnimationGroup.h"
#include "ui/triggers/UIPlayAnimation.h"
#include "ui/triggers/UIPlayTween.h"
#include "ui/triggers/UIToggle.h"

namespace ui {

void RegisterTriggerTypes() {
    engine::TypeOf<UIToggle>();
    engine::TypeOf<UIToggledComponents>();
    engine::TypeOf<ActiveAnimation>();
    engine::TypeOf<UIPlayAnimation>();
    engine::TypeOf<UIPlayTween>();
    engine::TypeOf<UIPlaySound>();
    engine::TypeOf<MyUIAnimationGroup>();
    engine::TypeOf<MyUIAnimation>();
    engine::TypeOf<MyUIAnimationStruct>();
    engine::TypeOf<MyUIAnimationItemStruct>();
    engine::TypeOf<MyUIAnimationItemScaleData>();
    engine::TypeOf<MyAnimationItemPartExtendData>();
    engine::TypeOf<MyUIAnimationSectionStruct>();
    engine::TypeOf<MyUIAnimationSectionItemStruct>();
    engine::TypeOf<TweenPosAsset>();
    engine::TypeOf<UISpriteAnimAsset>();
    engine::TypeOf<MyUISliderAsset>();
    engine::TypeOf<SpriteFill>();
    engine::TypeOf<SpriteUV>();
    engine::TypeOf<UILayer>();
    engine::TypeOf<AutoBoxCollider>();
    engine::TypeOf<AutoFullScreenBG>();
    engine::TypeOf<AutoUpdatePosition>();
    engine::TypeOf<AutoUpdateScale>();
    engine::TypeOf<UIBindPosition>();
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
