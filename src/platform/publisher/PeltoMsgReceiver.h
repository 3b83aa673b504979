#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace platform {

/// The answers of the publisher's SDK: messages with a JSON text each, sent to the root node by name.
///
/// Scripts get each text as it came, with what it says in plain values. What can't be read is logged and
/// goes no further. The receiver grants nothing itself.
class PeltoMsgReceiver : public engine::Component {
    ENGINE_TYPE(PeltoMsgReceiver);

public:
    void ReceivedCallBackInitialize(const std::string& text);
    void ReceivedCallBackPersistLogin(const std::string& text);
    void ReceivedCallBackLogin(const std::string& text);
    void ReceivedCallBackGetAccountInfo(const std::string& text);
    void ReceivedCallBackDisconnect(const std::string& text);
    void ReceivedCallBackChangePartner(const std::string& text);
    void ReceivedCallBackGetBillingProduct(const std::string& text);
    void ReceivedCallBackPurcaseProduct(const std::string& text);
    void ReceivedCallBackConsumeProduct(const std::string& text);
    void ReceivedCallBackUnconsumedProducts(const std::string& text);
    void ReceivedCallBackForceConsumeAllProducts(const std::string& text);
    void ReceivedCallBackSetBillingStore(const std::string& text);
    void ReceivedCallBackInitializeBillingStore(const std::string& text);
    void ReceivedCallBackGameCenterUserStatusChange(const std::string& text);
    void ReceivedCallBackGetPushNotification(const std::string& text);
    void ReceivedCallBackOnBackPressed(const std::string& text);
    void ReceivedCallBackShowBanner(const std::string& text);
    void ReceivedCallBackShowCommunity(const std::string& text);
    void ReceivedCallBackShowUrlView(const std::string& text);

private:
    /// Scripts get the text alone.
    template <const auto& toScripts>
    void PassOn(const std::string& text) {
        toScripts(text);
    }
    template <std::size_t Index>
    void ReceivedCallBackKaKao(const std::string& text);
    void Ignore(const std::string&) {}
};

}  // namespace platform
