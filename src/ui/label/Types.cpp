/*
 * Asks the engine for the types of labels, their helpers and the letter tween, and drops the
 * results, since the calls are made for their effect; the static enum is added on the first call
 * only.
 */
#include "ui/label/Types.h"

#include "ui/label/TskWidgets.h"
#include "ui/label/TweenLetters.h"
#include "ui/label/UIComplexLabel.h"
#include "ui/label/UILabelExt.h"
#include "ui/label/UITextList.h"

namespace ui {

void RegisterLabelTypes() {
    engine::TypeOf<UILabel>();
    engine::TypeOf<UIComplexLabel>();
    engine::TypeOf<TskLabel>();
    engine::TypeOf<TskSprite>();
    engine::TypeOf<UILabelExt>();
    engine::TypeOf<UITextList>();
    // As templates of extended labels name it.
    [[maybe_unused]] static const engine::Type* crispness =
        &engine::Type::AddEnum("UILabelExt+Crispness", {{"Never", 0}, {"OnDesktop", 1}, {"Always", 2}});
    engine::TypeOf<AnimationProperties>();
    engine::TypeOf<LetterProperties>();
    engine::TypeOf<TweenLetters>();
}

}  // namespace ui
