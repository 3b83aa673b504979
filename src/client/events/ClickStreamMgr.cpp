#include "client/events/ClickStreamMgr.h"

#include <chrono>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "client/events/ClickStreamType.h"
#include "client/global/PhoneProxy.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "core/enums/EnumTable.h"
#include "core/files/Md5Util.h"
#include "core/web/HttpUtils.h"
#include "engine/host/Device.h"
#include "engine/host/Preferences.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Utf8.h"
#include "engine/web/BlockingDownload.h"

namespace client {

namespace {

using std::to_string;
using Request = core::HttpUtils::Request;

const auto startTime = std::chrono::system_clock::now();
bool isSend2BSD = true;
std::string batchText;

constexpr const char *kGame = SplitPackageConst::PACKAGE_NAME, *kReportedDevice = "__SendIMEIData";

constexpr core::EnumName<NetType> kNetNames[] = {{NetType::NONE, "NONE"},
                                                 {NetType::WIFI, "WIFI"},
                                                 {NetType::_2G, "_2G"},
                                                 {NetType::_3G, "_3G"},
                                                 {NetType::_4G, "_4G"}};

std::string Moment(std::chrono::system_clock::time_point time = std::chrono::system_clock::now()) {
    return LocalTime("%m-%d %H:%M:%S:", 4, time);
}
std::string Milliseconds() {
    using namespace std::chrono;
    return to_string(ceil<milliseconds>(system_clock::now().time_since_epoch()).count());
}

/// The versions in a row, each with its name: `before` stands before the name and `between` after it.
std::string Versions(const std::string& before, const std::string& between) {
    std::string text = before + "appVersionStr" + between + BuildConfig::appVersionStr;
    text += before + "codeVersion" + between + to_string(BuildConfig::codeVersion());
    text += before + "natcodeVersion" + between + to_string(BuildConfig::natcodeVersion());
    return text + before + "resVersion" + between + to_string(BuildConfig::resVersion());
}

void OnClickSent(Request request) {
    if (!request->ErrorText().empty())
        CLog::Error("http请求错误 url：" + request->call.url + "\n  error：" + request->ErrorText());
}

void OnDeviceReported(Request request) {
    if (request->ErrorText().empty()) {
        engine::Preferences::SetText(kReportedDevice, core::HttpUtils::DeviceId());
        engine::Preferences::Save();
    } else if (!BuildConfig::IsEditor()) {
        engine::Log::Error("_IMEIResponse Error url:" + request->call.url + " error:" + request->ErrorText());
    }
}

void ReportToSdk(int code) {
    if (!BuildConfig::IsAndroid()) return;
    const auto& ids = ClickStreamType::ToSdkId;
    const int id = ids && ids->contains(code) ? ids->at(code) : code;
    core::Ask<PhoneProxy>().ReportEvent("500", to_string(id), "", "");
}

}  // namespace

void ClickStreamMgr::SendClickStream(int code) {
    try {
        if (BuildConfig::IsEditor()) return engine::Log::Info("ClickStream2 " + to_string(code));
        if (BuildConfig::isInnerNet) return CLog::Info("ClickStream3 " + to_string(code));
        if (StartConfig::InKaoShiTime()) return;
        const std::vector<std::string> data = SendData_Get();
        AppedClickStream(code);
        const std::string url = SplitPackageConst::CLICK_URL + "?type=" + to_string(code) + "&time=" + Milliseconds() +
                                "&plat=" + GetChannelName() + "&sid=" + data[1] + "&pid=" + data[2] +
                                "&gid=" + data[3] + "&account=" + data[0] + "&traceId=" + data[4] + Versions("&", "=");
        CLog::Info("ClickStream Send CS：" + url);
        engine::Log::Info("ClickStream " + to_string(code));
        core::HttpUtils::Instance->Get(url, &OnClickSent);
        ReportToSdk(code);
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "C# ClickStream Error " + to_string(code));
    }
}

void ClickStreamMgr::SendDeviceReport() {
    const std::string device = core::HttpUtils::DeviceId();
    if (StartConfig::InKaoShiTime() || engine::Preferences::GetText(kReportedDevice, "false") == device) return;
    const std::string time = Milliseconds();
    const std::vector<std::string> data = SendData_Get();
    const std::string signedText = kGame + signaturePieces + data[4] + time + SplitPackageConst::IMEI_KEY;
    const std::string sum = core::Md5Util::GetBytesMd5(std::vector<std::uint8_t>(signedText.begin(), signedText.end()));
    const std::string url = SplitPackageConst::IMEI_URL + "?game=" + kGame +
                            "&plat=" + SplitPackageConst::IMEI_GAME_TISHEN + "&pid=" + data[2] + "&gid=" + data[3] +
                            "&imei=" + data[4] + "&time=" + time + "&sign=" + engine::ToLower(sum);
    CLog::Info("SendIMEIData CS：" + url);
    core::HttpUtils::Instance->Get(url, &OnDeviceReported);
}

void ClickStreamMgr::SendErrorReport(const std::string& text) {
    if (StartConfig::InKaoShiTime()) return;
    core::HttpUtils::Instance->PostWebRequestAsync(SplitPackageConst::BSD_URL,
                                                   text + "{id:vemra-error," + BuildContextText() + "}");
}

void ClickStreamMgr::AppedClickStream(int code) {
    if (code != 0 && isSend2BSD) batchText += "{id:" + to_string(code) + ", time:" + Moment() + "},";
}
void ClickStreamMgr::AppedClickStreamStr(const std::string& text) {
    if (!text.empty() && isSend2BSD) batchText += "\n{id:" + text + ",time:" + Moment() + "},";
}
void ClickStreamMgr::SetIsSend2BSD(bool on) {
    isSend2BSD = on;
}

void ClickStreamMgr::FlushBatchToBSD() {
    if (!isSend2BSD) return engine::Log::Info("BSD标志位为false，不需要上传到BSD");
    if (BuildConfig::isInnerNet || BuildConfig::IsEditor() || StartConfig::InKaoShiTime()) return;
    batchText += "{\nid:vemra," + BuildContextText() + ",ids:[{id:游戏退出, time:" + Moment() + "}]\n}";
    engine::Log::Info("提交到BSD：" + batchText);
    engine::Guard("BSD", [] {
        engine::BlockingDownload upload(engine::WebCall::Post(
            SplitPackageConst::BSD_URL, "IMEI:" + core::HttpUtils::DeviceId() + "\n" + batchText));
        upload.responseTimeout = std::chrono::seconds(3);
        upload.Open();
    });
}

std::string ClickStreamMgr::BuildContextText() {
    const std::vector<std::string> data = SendData_Get();
    const NetType net = core::Ask<PhoneProxy>().GetCurNetType();
    return "account:" + data[0] + ",pid:" + data[2] + ",gid:" + data[3] + ",imei:" + data[4] +
           ",device:" + engine::ToLower(engine::Device::Model()) +
           ",net:" + std::string(core::FindName(kNetNames, net).value_or("")) + ",serverId:" + data[1] +
           Versions(",", ":") + ",systemVersion:" + engine::Device::OperatingSystem() +
           ",packageName:" + engine::Application::Identifier() + ",packageVersion:" + engine::Application::Version() +
           ",deviceName:" + engine::Device::Name() + ",startTime:" + Moment(startTime);
}

std::vector<std::string> ClickStreamMgr::SendData_Get() {
    if (BuildConfig::Pid.empty()) BuildConfig::Pid = core::Ask<PhoneProxy>().GetPid();
    if (BuildConfig::Gid.empty()) BuildConfig::Gid = core::Ask<PhoneProxy>().GetGid();
    const std::string device = core::HttpUtils::DeviceId();
    return {"0", "0", BuildConfig::Pid, BuildConfig::Gid, device.empty() ? "-2" : device, "0"};
}

std::string ClickStreamMgr::GetChannelName() {
    const auto isFor = [](const char* country) {
        return BuildConfig::hw_packageName.find(country) != std::string::npos;
    };
    return isFor("hanguo") ? "kr_dorvik" : isFor("vietnam") ? "tlx" : "mainland";
}

}  // namespace client
