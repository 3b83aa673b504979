/*
 * Asks engine::TypeOf for the sprite classes, plain data and components alike, and drops the
 * results, so the calls count only for what asking does. UIBasicSprite comes before UI2DSprite,
 * which derives from it.
 */
#include "ui/sprite/Types.h"

#include "ui/sprite/SplitSprite.h"
#include "ui/sprite/UI2DSprite.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/sprite/UITexture.h"

namespace ui {

void RegisterSpriteTypes() {
    engine::TypeOf<UISpriteData>();
    engine::TypeOf<UIAtlasSprite>();
    engine::TypeOf<UIAtlas>();
    engine::TypeOf<UIBasicSprite>();
    engine::TypeOf<UISprite>();
    engine::TypeOf<SplitSprite>();
    engine::TypeOf<UITexture>();
    engine::TypeOf<UIPhotoTexture>();
    engine::TypeOf<UISpriteAnimation>();
    engine::TypeOf<UI2DSprite>();
    engine::TypeOf<UI2DSpriteAnimation>();
}

}  // namespace ui
