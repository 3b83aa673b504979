/*
 * Fits a rectangle into the safe area of the screen in every frame and enlarges an optional
 * background on screens larger than its reference size. Awake settles the target and, on some iOS
 * builds, the background's picture.
 */
#include "startup/first/SafeAreaPanel.h"

#include <algorithm>

#include "client/config/BuildConfig.h"
#include "engine/host/Screen.h"
#include "engine/scene/Node.h"
#include "platform/phone/ScreenAdapter.h"
#include "startup/first/FirstTemplates.h"

namespace startup {

using client::BuildConfig;

ENGINE_DEFINE(SafeAreaPanel, engine::Component, "CCore.Main.SafeAreaPanel") {
    type.Stored("target", &SafeAreaPanel::target)
        .Stored("bg", &SafeAreaPanel::bg)
        .Stored("refWidth", &SafeAreaPanel::refWidth)
        .Stored("refHeight", &SafeAreaPanel::refHeight);
}

void SafeAreaPanel::Awake() {
    if (!target) target = GetNode().GetComponent<engine::RectTransform>();
    if (bg && BuildConfig::IsIos() && !BuildConfig::IsRuveVuv())
        bg->sprite = FirstTemplates::LoadSprite("split_pack/loadingbg-" + BuildConfig::splitePackKey);
    Update();  // it can be drawn before the next one
}

void SafeAreaPanel::Update() {
    const engine::Rect area = platform::ScreenAdapter::Get();
    // An empty area keeps the last anchors.
    if (!target || area.width <= 0 || area.height <= 0) return;
    const float width = static_cast<float>(engine::Screen::Width());
    const float height = static_cast<float>(engine::Screen::Height());
    // Anchors are fractions of the screen: an area from 100 to 2300 on a width of 2400 gives about
    // 0.042 and 0.958.
    target->anchorMin = {area.x / width, area.y / height};
    target->anchorMax = {area.XMax() / width, area.YMax() / height};
    // The larger ratio wins, so both directions are covered: 2400 by 1080 gives 1.67 and 1.5,
    // hence 1.67. The 1 keeps small screens from shrinking it.
    const float scale = std::max({1.0f, width / static_cast<float>(refWidth), height / static_cast<float>(refHeight)});
    if (bg) bg->GetTransform().SetLocalScale(engine::kOne * scale);
}

}  // namespace startup
