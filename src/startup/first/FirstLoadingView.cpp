#include "startup/first/FirstLoadingView.h"

#include "client/config/BuildConfig.h"
#include "core/web/HttpUtils.h"
#include "engine/graphics/Texture.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "platform/phone/PhoneHelper.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/FirstTemplates.h"
#include "startup/update/ResSkinManager.h"

namespace startup {

using engine::Image;
using engine::Node;
using engine::RawImage;
using engine::RectTransform;

ENGINE_DEFINE(FirstLoadingView, engine::Component, "CCore.Main.FirstLoadingView") {
    type.Stored("bar_loading", &FirstLoadingView::bar_loading)
        .Stored("lab_prog", &FirstLoadingView::lab_prog)
        .Stored("lab_desc", &FirstLoadingView::lab_desc)
        .Stored("img_bg", &FirstLoadingView::img_bg);
}

Node* FirstLoadingView::FindPart(std::string_view name) const {
    for (engine::Transform* part : GetNode().GetComponentsInChildren<engine::Transform>(true))
        if (part->Name() == name) return &part->GetNode();
    return nullptr;
}

void FirstLoadingView::Prepare() {
    if (std::exchange(isPrepared_, true)) return;
    lab_prog->text.clear();
    lab_desc->text.clear();
    if (Node* thumb = FindPart("bar_thumb")) {
        thumb_ = thumb->GetOrAddComponent<RectTransform>();
        thumb->SetActive(false);
    }
    if (Node* old = FindPart("bg0")) old->SetActive(false);
    SetProgress(0);
}

// ---- Progress ----

void FirstLoadingView::SetProgress(float value) {
    if (value <= 0) value = 0.01f;
    bar_loading->fillAmount = value;
    if (thumb_) {
        bar_loading->GetNode().GetComponent<RectTransform>()->Arrange();
        const engine::Vector3 bar = bar_loading->GetTransform().LocalPosition();
        thumb_->GetTransform().SetLocalPosition({bar.x + value * bar_loading->GetRect().width, bar.y, bar.z});
    }
    lab_prog->text = std::to_string(static_cast<int>(value * 100)) + "%";
}

void FirstLoadingView::StartTimedProgress(float seconds) {
    fillSeconds_ = seconds;
    fillEnd_ = engine::Time::RealSeconds() + seconds;
}

void FirstLoadingView::Update() {
    if (const std::optional<float> progress = FirstMeet::DownloadProgress()) {
        SetProgress(*progress);
    } else if (fillSeconds_ > 0) {
        const double left = fillEnd_ - engine::Time::RealSeconds();
        SetProgress(left > 0 ? 1 - static_cast<float>(left) / fillSeconds_ : 0.98f);
        if (left <= 0) StopTimedProgress();
    }
    constexpr float kDegreesPerSecond = 180;
    if (Node* spinner = FindPart(SpinnerName); spinner && spinner->ActiveInHierarchy())
        spinner->GetTransform().Rotate({0, 0, kDegreesPerSecond * engine::Time::UnscaledDeltaTime()});
}

// ---- Background ----

void FirstLoadingView::ShowBackground(bool show) {
    img_bg->SetEnabled(show);
    const engine::Transform* inner = img_bg->GetTransform().Find("bg");
    if (Image* image = inner ? inner->GetNode().GetComponent<Image>() : nullptr) image->SetEnabled(show);
}

void FirstLoadingView::LoadDefaultBackground() {
    ShowBackground(false);
    const engine::Delegate<void(const std::string&, engine::Texture2D*)> onLoaded{
        this, &FirstLoadingView::OnBackgroundLoaded};
    constexpr const char* kSourcePath = "OriginLoad/FirstLoading/tex_first_loading_default.jpg";
    if (client::BuildConfig::IsAndroid()) {
        ResSkinManager& skins = *ResSkinManager::Instance;
        skins.init(platform::PhoneHelper::GetGid());
        if (skins.GetSkinName() && skins.LoadSkinTexture(kSourcePath, onLoaded)) return;
    }
    const std::string path = client::BuildConfig::IsEditor() ? engine::Application::DataFolder() + "/" + kSourcePath
                                                             : engine::Application::PackageFolder() + DefaultBgPath;
    core::HttpUtils::Instance->DownloadTexture(path, onLoaded);
}

void FirstLoadingView::OnBackgroundLoaded(const std::string& url, engine::Texture2D* texture) {
    if (!img_bg) {
        if (texture) engine::DestroyImmediate(texture);
        return;
    }
    ShowBackground(true);
    if (!texture) return engine::Log::Error("load FirstMeetBg error " + url);
    if (!picture_) {
        const engine::Transform* found = img_bg->GetTransform().Find(BgNewName);
        Node* node = found ? &found->GetNode() : engine::Create<Node>(BgNewName);
        if (!found) node->GetTransform().SetParent(&img_bg->GetTransform(), false);
        picture_ = node->GetOrAddComponent<RawImage>();
        picture_->catchesFingers = false;
        if (!found) node->GetOrAddComponent<RectTransform>()->size = {1440, 720};
    }
    ReleaseBackground();
    picture_->texture = texture;
    picture_->SetEnabled(true);
}

void FirstLoadingView::ReleaseBackground() {
    if (!picture_) return;
    picture_->SetEnabled(false);
    engine::DestroyImmediate(std::exchange(picture_->texture, {}));
}

// ---- Layouts ----

void FirstLoadingView::ShowBar(bool show) {
    for (const char* name : {"bg2", "bg3", "bg4"})
        if (Node* part = FindPart(name)) part->SetActive(show);
    lab_prog->GetNode().SetActive(show);
    bar_loading->GetNode().SetActive(show);
    if (thumb_) thumb_->GetNode().SetActive(show);
}

void FirstLoadingView::ApplyReviewLayout() {
    Node* spinner = FindPart(SpinnerName);
    if (!spinner) {
        spinner = engine::Create<Node>(SpinnerName);
        spinner->GetTransform().SetParent(lab_desc->GetTransform().Parent(), false);
        Image* image = spinner->AddComponent<Image>();
        image->sprite = FirstTemplates::LoadSprite("eff_loading/tex_eff_loading_01_02");
        if (!image->sprite) image->sprite = FirstTemplates::MakeSpinner();
    }
    spinner->SetActive(true);
    ShowBar(false);
}

void FirstLoadingView::ApplyNormalLayout() {
    if (Node* spinner = FindPart(SpinnerName)) spinner->SetActive(false);
    ShowBar(true);
}

}  // namespace startup
