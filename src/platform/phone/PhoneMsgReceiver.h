#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace platform {

/// What the phone's own code tells the client: messages with one text each, sent to the root node by name.
///
/// Most of them go on to the scripts, either at once or, where scripts have registered a callback id, with
/// the next batch of callbacks.
class PhoneMsgReceiver : public engine::Component {
    ENGINE_TYPE(PhoneMsgReceiver);

public:
    /// The scripts' callback ids; 0 for none. The common one gets messages that begin with their own name.
    static inline int cbidReceiveGeTuiCid = 0, cbidInputString = 0, cbidReceiveLoginData = 0, cbReceiveCommonId = 0;
    static void DoCallBack(int id, const std::string& text);
    static void DoCommonCallBack(const std::string& name, const std::string& text);

    void OnReceiveGeTuiCid(const std::string& id) { DoCallBack(cbidReceiveGeTuiCid, id); }
    void OnInputString(const std::string& text) { DoCallBack(cbidInputString, text); }
    void OnReceiveLoginData(const std::string& data) { DoCallBack(cbidReceiveLoginData, data); }
    void OnReceiveNetChange(const std::string& text) { DoCommonCallBack("OnReceiveNetChange", text); }
    void OnReceiveCameraResult(const std::string& text);
    /// A name, a blank and the rest.
    void OnReceiveCommonCallBack(const std::string& text);

    void OnPayResult(const std::string& text);
    void OnReceiveChangeAccount(const std::string& text);
    void OnReceiveCancelLogin();
    void OnReceiveNetState(const std::string& state);
    void OnReciveWinSDKEntrustEvent(const std::string& first, const std::string& second);
    void OnWebUrl(const std::string& url);
    void OnReceiveAudioPermission(const std::string& answer);
    void OnReceiveCameraPermission(const std::string& answer);
    void OnReceiveBrightnessPermission(const std::string& answer);
    void OnReceiveShareToPymCallBack(const std::string& text);
    void OnMovieClose(const std::string& text);
    void Ignore(const std::string&) {}

    /// "1" for success. After anything else the phone is asked again, time after time.
    void OnReceiveSdkInitStatus(const std::string& result);
    /// The screen has another size or is held in another way.
    void OnConfigurationChanged(const std::string&);

private:
    static engine::Routine DelayInitSdk();
    static engine::Routine DelayDoSdkLogin();
    static engine::Routine DelayCallMoveAnchor(double seconds);
};

/// How scripts register for what the phone tells. 0 ends it.
struct PhoneReceiverBridge {
    static void setOnReceiveGeTuiCid(int id) { PhoneMsgReceiver::cbidReceiveGeTuiCid = id; }
    static void setOnReceiveLoginData(int id) { PhoneMsgReceiver::cbidReceiveLoginData = id; }
    static void setReceiveCommon(int id) { PhoneMsgReceiver::cbReceiveCommonId = id; }
};

}  // namespace platform
