#include "tools/scene/EffectMake.h"

#include <algorithm>
#include <filesystem>

#include "engine/host/Application.h"
#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "engine/scene/Time.h"
#include "resource/items/ResourceManager.h"

namespace tools {

ENGINE_DEFINE(ShowInTurn, engine::Component, "ZR.EffectMake.ShowInTurn") {
    type.Stored("m_ShowTime", &ShowInTurn::m_ShowTime)
        .Stored("m_Index", &ShowInTurn::m_Index)
        .Method("UpdateShow", &ShowInTurn::UpdateShow);
}
ENGINE_DEFINE(TskShow, ShowInTurn, "ZR.EffectMake.TskShow") {}
ENGINE_DEFINE(TskOrderLoad, ShowInTurn, "ZR.EffectMake.TskOrderLoad") {
    type.Stored("m_ObjPath", &TskOrderLoad::m_ObjPath);
}
ENGINE_DEFINE(TskCompare, ShowInTurn, "ZR.EffectMake.TskCompare") {
    type.Stored("m_ObjPath1", &TskCompare::m_ObjPath1).Stored("m_ObjPath2", &TskCompare::m_ObjPath2);
}

std::vector<std::string> EffectMakeHelper::FindFiles(const std::string& folder, std::string_view extension,
                                                     bool relative) {
    const std::string& data = engine::Application::DataFolder();
    std::vector<std::string> found;
    std::error_code none;  // a folder that isn't there has no files
    for (const auto& entry : std::filesystem::recursive_directory_iterator(data + "/" + folder, none)) {
        std::string path = entry.path().generic_string();
        if (!entry.is_regular_file(none) || !path.ends_with(extension)) continue;
        if (relative) path.replace(0, data.size(), "Assets");
        found.push_back(std::move(path));
    }
    std::ranges::sort(found);
    return found;
}

// ---- In turn ----

void ShowInTurn::Start() {
    if (m_ShowTime <= 0) m_ShowTime = 0.1f;
    m_Index = 0;
    Prepare();
    next_ = engine::Time::Now() + 1;
}

void ShowInTurn::Update() {
    if (engine::Input::KeyDown(engine::Key::Space) && !ShownName().empty()) engine::Log::Info(ShownName());
    if (engine::Time::Now() < next_) return;
    next_ += m_ShowTime;
    UpdateShow();
}

void ShowInTurn::UpdateShow() {
    if (Count() == 0) return;
    Hide();
    if (m_Index < 0 || m_Index >= Count()) {
        m_Index = 0;
        return engine::Log::Info("轮流显示完成!!!");
    }
    Show(m_Index++);
}

void TskShow::Prepare() {
    for (engine::Transform* child : GetTransform().Children()) {
        child->GetNode().SetActive(false);
        children_.emplace_back(&child->GetNode());
    }
}

void TskShow::Show(int index) {
    shown_ = children_[static_cast<std::size_t>(index)];
    if (shown_) shown_->SetActive(true);
}

void TskShow::Hide() {
    if (shown_) shown_->SetActive(false);
    shown_ = nullptr;
}

// ---- Templates ----

void ShownTemplate::Show(const std::string& path, engine::Vector3 offset) {
    auto* resources = resource::ResourceManager::Instance;
    const int id = resources ? resources->GetResIdByName(std::filesystem::path(path).stem().string()) : 0;
    if (id == 0) return;
    resource_.Load({.id = id}, [this, offset] {
        if (!resource_.IsThere()) return;
        node_ = engine::Handle<engine::Node>::Cast(resource_->CreateInstance().AsObject());
        if (!node_) return;
        node_->name = resource_->GetOrgName();
        node_->SetActive(true);
        node_->GetTransform().SetLocalPosition(node_->GetTransform().LocalPosition() + offset);
    });
}

void ShownTemplate::Hide() {
    if (node_) resource_->ReleaseInstance(node_.Get());
    node_ = nullptr;
    resource_.Reset();
}

void TskOrderLoad::Prepare() {
    paths_ = EffectMakeHelper::FindFiles(m_ObjPath, ".prefab", true);
}

void TskCompare::Prepare() {
    paths_[0] = EffectMakeHelper::FindFiles(m_ObjPath1, ".prefab", true);
    paths_[1] = EffectMakeHelper::FindFiles(m_ObjPath2, ".prefab", true);
}

void TskCompare::Show(int index) {
    for (int side : {0, 1}) {
        const auto place = static_cast<std::size_t>(index);
        if (place < paths_[side].size()) shown_[side].Show(paths_[side][place], {side == 0 ? 2.0f : -2.0f, 0, 0});
    }
}

void TskCompare::Hide() {
    for (ShownTemplate& shown : shown_) shown.Hide();
}

}  // namespace tools
