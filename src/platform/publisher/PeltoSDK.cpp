/*
 * Passes requests to the phone's class by method name, through CallStatic for orders and AskPhone
 * for questions; both test isAndroid first, so elsewhere the phone is not touched. ShowWebView
 * adds the language to a page's properties before such a call. RequestBillingTransactionId takes
 * another path: it sends its own HTTP request on the calling thread.
 */
#include "platform/publisher/PeltoSDK.h"

#include "client/config/BuildConfig.h"
#include "client/log/CLog.h"
#include "engine/log/Log.h"
#include "engine/web/BlockingDownload.h"
#include "platform/phone/PhonePlugin.h"
#include "platform/publisher/PeltoResult.h"

namespace platform {
namespace {

// T() is value-initialized, which makes the answer false, 0 or an empty text where there is no
// phone to ask.
template <class T>
T AskPhone(const char* method, const engine::Value::List& arguments = {}) {
    std::string error;
    return PeltoSDK::isAndroid() ? PhonePlugin::TryCall<T>(error, method, arguments) : T();
}

}  // namespace

int PeltoSDK::GetPeltoChannelKind() {
    const std::string& name = client::BuildConfig::hw_packageName;
    // An sdkType of 0 outweighs the package name: even "hanguo" is then no publisher's package.
    if (client::BuildConfig::sdkType == 0) return 0;
    if (name == "hanguo") return 1;
    return name == "hanguo_cbt" || name == "dny" || name == "dny_3rd" ? 2 : 0;
}

void PeltoSDK::CallStatic(const std::string& method, const engine::Value::List& arguments) {
    std::string error;
    if (isAndroid()) PhonePlugin::TryCall<void>(error, method, arguments, "android phonehelper ");
}

std::string PeltoSDK::Ask(const char* method, const engine::Value::List& arguments) {
    return AskPhone<std::string>(method, arguments);
}

bool PeltoSDK::IsConnectedPlayGameService() {
    return AskPhone<bool>("IsConnectedPlayGameServicePeltu");
}

int PeltoSDK::GetPlayGameService() {
    return AskPhone<int>("GetPlayGameServicePeltu");
}

void PeltoSDK::Log(const std::string& line) {
    engine::Log::Info(line);
}

void PeltoSDK::InitializeBilingStore(const std::string& /*store*/) {
    Log("InitializeBilingStore");
}

void PeltoSDK::SendAdjustEvent(const std::string& code) {
    Log("Peltu OnSendAdjustEvent code : " + code);
    Call("SendAdjustEvent", code);
}

void PeltoSDK::ShowWebView(const char* kind, std::string properties) {
    const std::string language = "'language':'en'}";
    // With no member before it the language needs no separator; the result is {'language':'en'},
    // whose closing brace comes from the language text.
    if (properties == "{}") {
        properties = "{" + language;
    } else {
        // Each replacement ends in a brace itself. Stepping over its language.size() + 1
        // characters keeps the search from finding that brace again and never ending.
        for (std::size_t end = 0; (end = properties.find('}', end)) != std::string::npos; end += language.size() + 1)
            properties.replace(end, 1, ";" + language);
    }
    client::CLog::Info("propertyJsonText:" + properties);
    Call("ShowWebViewPeltu", kind, properties);
}

std::string PeltoSDK::RequestBillingTransactionId(const std::string& body) {
    engine::BlockingDownload request(
        engine::WebCall::Post("https://" + BillingHost + "/v2/billing/tid", body, "application/json; charset=UTF-8"));
    request.Open();
    if (request.Status() != 200) return "";
    const PeltoJson answer(request.ReadText());
    // The id is read only after a return_code of 1, so a refusal that carries no transaction_id
    // gives an empty text instead of throwing.
    return answer["return_code"].ToInt() == 1 ? answer["transaction_id"].ToStringOrEmpty() : "";
}

}  // namespace platform
