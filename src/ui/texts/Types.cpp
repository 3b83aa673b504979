/*
 * Asks the engine for the type of ChatFaceLabel, nothing more.
 */
#include "ui/texts/Types.h"

#include "ui/texts/ChatFaceLabel.h"

namespace ui {

void RegisterTextTypes() {
    engine::TypeOf<ChatFaceLabel>();
}

}  // namespace ui
