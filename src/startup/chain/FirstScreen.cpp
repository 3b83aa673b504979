/*
 * Words the questions of the start and hands them to the virtual ShowAlert, along with what the
 * buttons do: try again, quit or restart. A restart runs as a routine on the screen, so the screen
 * has to live through the second it waits.
 */
#include "startup/chain/FirstScreen.h"

#include "client/config/BuildConfig.h"
#include "client/global/PhoneProxy.h"
#include "engine/host/Application.h"
#include "engine/scene/Routine.h"
#include "engine/strings/Convert.h"

namespace startup {
namespace {

// Owns its handler by value, since the caller is long gone when the wait ends.
engine::Routine Restart(AlertButtonHandler onRestart) {
    engine::Seconds moment(1);
    co_await moment;
    onRestart();
    core::Ask<client::PhoneProxy>().RestartApplication();
}

}  // namespace

void FirstScreen::ShowNetworkAlert(const std::string& errorCode, AlertButtonHandler onRetry) {
    ShowAlert("由于网络异常，请检查网络后重试。errorCode：" + errorCode, std::move(onRetry));
}

void FirstScreen::ShowSaveFailedAlert(const std::string& errorCode) {
    ShowAlert("缓存文件到本地失败，请检查空间或权限是否足够。errorCode：" + errorCode, &QuitGame, &QuitGame, "确定");
}

void FirstScreen::ShowUnpackFailedAlert() {
    // Looks the screen up again at the press, because it may have been made anew since. Both
    // buttons lead back here.
    const AlertButtonHandler again = [] { Find().ShowUnpackFailedAlert(); };
    ShowAlert("解压文件失败，请重新运行游戏", again, again, "确定");
}

void FirstScreen::ShowRestartForUpdateAlert(AlertButtonHandler onOk) {
    ShowAlert("发现了新的更新内容，将在您重新开启游戏后更新\n是否立即开始更新？\n（确定后将关闭游戏）", std::move(onOk),
              {}, "确定");
}

void FirstScreen::ShowStartFailedAlert(const std::string& reason) {
    ShowAlert(
        "启动失败，请重启游戏！\n" + reason, [] { Find().RestartSoon(); }, {}, "重启");
}

void FirstScreen::AskForDownload(std::int64_t bytes, AlertButtonHandler onGo) {
    // Sizes beyond an int are clamped for the check, so a huge download can't turn negative.
    if (!client::BuildConfig::IsAlertJinHua(engine::Saturate<int>(bytes))) return onGo();
    // Divides as a double to keep the fraction: 1572864 bytes give 1.5.
    const std::string size = engine::ToText(static_cast<double>(bytes) / 1024 / 1024, 2);
    ShowAlert("有新资源发布，需要更新\n资源大小：<color=#00ff00>" + size + "M</color>\n建议在wifi网络下更新",
              std::move(onGo), &QuitGame, "确定");
}

void FirstScreen::QuitGame() {
    engine::Application::Quit();
}

void FirstScreen::RestartSoon(AlertButtonHandler onRestart) {
    RunRoutine(Restart(std::move(onRestart)));
}

}  // namespace startup
