/*
 * Registers the chat label's type by asking the engine for it.
 */
#include "ui/chat/Types.h"

#include "ui/chat/ChatFaceLabel.h"

namespace ui {

void RegisterChatTypes() {
    engine::TypeOf<ChatFaceLabel>();
}

}  // namespace ui
