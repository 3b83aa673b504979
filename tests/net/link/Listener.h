/*
 * Hands each call a message receiver gets to a function that a test can swap; until then they do
 * nothing. provided_ is declared last, so it is built after the functions and gone before them.
 */
#pragma once

#include <functional>

#include "core/service/Provided.h"
#include "net/link/MessageReceiver.h"

namespace net {

/// Stands for the scripts while it lives.
class Listener : public MessageReceiver {
public:
    std::function<void(MessageData&)> onMessages = [](MessageData&) {};
    std::function<void()> onLogin = [] {};
    std::function<void(int, const std::string&)> onCallback = [](int, const std::string&) {};

    void ReceiveSocketMessage(MessageData& data) override { onMessages(data); }
    void SendLogin() override { onLogin(); }
    void AddEventCallback(int callbackId, const std::string& text) override { onCallback(callbackId, text); }

private:
    core::Provided<MessageReceiver> provided_{*this};
};

}  // namespace net
