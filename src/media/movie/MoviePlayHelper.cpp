/*
 * Finds the best source for a film's name and plays it over the whole screen or on a player in a
 * window. Find picks the place, Watch listens for errors on the player, and only then is the film
 * opened. When a film can't be read, OnPlayerEvent deletes a file that may be at fault, so that a
 * later Find chooses again. For the whole screen, FinishMovie removes the view and hands the
 * scripts' callback to the queue.
 */
#include "media/movie/MoviePlayHelper.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "client/config/BuildConfig.h"
#include "core/files/FileUtils.h"
#include "core/files/Md5Util.h"
#include "core/web/HttpUtils.h"
#include "engine/host/Application.h"
#include "engine/scene/Node.h"
#include "media/movie/MovieView.h"
#include "resource/items/ResourceManager.h"
#include "resource/questions/FeatureTable.h"
#include "resource/registry/DownLoadHelper.h"
#include "script/calls/LuaCallbackQueue.h"

namespace media {

using client::BuildConfig;

namespace {

bool IsFile(const std::string& path) {
    // The overload with an error code doesn't throw; a path that can't be examined simply counts
    // as no file.
    std::error_code none;
    return std::filesystem::is_regular_file(path, none);
}

std::string CopyOf(const std::string& name) {
    return BuildConfig::GetWritePath() + "/movie/" + name + "_v0.mp4";
}

/// A copy that isn't as the package has it. A good one would come back each time, on a device that can't show it.
bool IsDamagedCopy(const std::string& path) {
    using core::Md5Util::GetFileMd5;
    // From ".../movie/intro_v0.mp4" the stem is "intro_v0" and the name "intro". Without "_v0" the
    // whole stem stays, and the comparison with CopyOf below fails.
    std::string name = std::filesystem::path(path).stem().string();
    name = name.substr(0, name.rfind("_v0"));
    const std::string film = engine::Application::PackageFolder() + "/movie/" + name + ".mp4";
    // The cheap checks come first, so both files are hashed only for a copy that has a film in the
    // package to compare with.
    return path == CopyOf(name) && IsFile(film) && GetFileMd5(path) != GetFileMd5(film);
}

}  // namespace

// The order matters: a downloaded resource wins over the copy, and the copy over the package. Only
// the first sets `download`, which OnPlayerEvent needs to delete the right file.
MoviePlayHelper::Place MoviePlayHelper::Find(const std::string& name) {
    const int id = core::Ask<resource::FeatureTable>().GetFeatureResId(name);
    const resource::ResInfoPtr info =
        id && resource::ResourceManager::Instance ? resource::ResourceManager::Instance->GetResInfo(id) : nullptr;
    if (info && IsFile(info->GetPackFilePath())) return {info->GetPackFilePath(), true, info};
    if (IsFile(CopyOf(name))) return {CopyOf(name)};
    if (!BuildConfig::isMicroend) return {"movie/" + name + ".mp4", false};
    // A small client that doesn't know the resource gets an empty path, which MovieView::PlayMovie
    // takes as a film that is over at once.
    if (!info) return {};
    const std::string file =
        info->name() + "_v" + std::to_string(info->m_Version) + resource::ResKindUtil::GetKindExtension(info->m_Type);
    // The file's name carries the version: a resource "intro" of version 3 is asked for as
    // "intro_v3" and the extension of its kind.
    return {core::FileUtils::CombinePath({BuildConfig::CdnUrl, "StreamingAssets", info->m_Url, file})};
}

// A player may show many films, so the listener is added only where it isn't there yet. It goes to
// the front because MovieView's listener leads to FinishMovie, which destroys the node that holds
// the player.
void MoviePlayHelper::Watch(engine::VideoPlayer& player, const Place& film) {
    if (film.download) downloads_[film.path] = film.download;
    const engine::Delegate<void(engine::VideoPlayer&, engine::VideoEvent, const std::string&)> listener{
        this, &MoviePlayHelper::OnPlayerEvent};
    // Before those who end the player.
    if (std::ranges::find(player.listeners, listener) == player.listeners.end())
        player.listeners.insert(player.listeners.begin(), listener);
}

void MoviePlayHelper::OnPlayerEvent(engine::VideoPlayer& player, engine::VideoEvent event, const std::string&) {
    if (event != engine::VideoEvent::Error) return;
    std::error_code none;
    // The path is the key that Watch stored, so it must match the player's url. An address or a
    // film in the package matches neither branch, and nothing is deleted.
    if (const auto film = downloads_.find(player.url); film != downloads_.end())
        resource::DeleteDamagedFile(*film->second, false);
    else if (IsDamagedCopy(player.url))
        std::filesystem::remove(player.url, none);
}

// Answers null for every element. The callers here check for that, so with this one their calls on
// windows do nothing.
MovieDisplays& MovieDisplays::Nobody() {
    static class : public MovieDisplays {
        engine::VideoPlayer* FindPlayer(int, int) override { return nullptr; }
    } nobody;
    return nobody;
}

void MoviePlayHelper::InitVideo(const std::string& name) {
    if (IsFile(CopyOf(name))) return;
    core::HttpUtils::Instance->DownloadFile(engine::Application::PackageFolder() + "/movie/" + name + ".mp4",
                                            CopyOf(name), {}, false);
}

void MoviePlayHelper::PlayVideo(const std::string& name, int callbackId, Buttons buttons) {
    // Set before PlayMovie, which can finish within the call, for instance on an empty path. An id
    // still waiting from the film before is overwritten and never reported.
    callbackId_ = callbackId;
    if (!movieView_) movieView_ = MovieView::Make();
    Place place = Find(name);
    // Must come before PlayMovie: the path is moved out of `place` there, and an error can arrive
    // while the film is being opened.
    Watch(*movieView_->_player, place);
    movieView_->PlayMovie({.path = std::move(place.path),
                           .isFullPath = place.isFullPath,
                           .showSkip = buttons.skip,
                           .showButtons = buttons.others,
                           .onFinish = {this, &MoviePlayHelper::FinishMovie}});
}

void MoviePlayHelper::SkipMovie() {
    if (movieView_) movieView_->SkipMovie();
}

void MoviePlayHelper::FinishMovie() {
    // The whole node goes, with view, player and buttons. The next PlayVideo makes a new one.
    if (movieView_) engine::DestroyImmediate(&movieView_->GetNode());
    NotifyFinished();
}

void MoviePlayHelper::NotifyFinished() {
    // The id is taken out before it is queued, so a second call finds nothing and the scripts hear
    // of each film at most once.
    if (const std::optional<int> id = std::exchange(callbackId_, {})) script::LuaCallbackQueue::AddPlayEndCallback(*id);
}

void MoviePlayHelper::PlayUIVideo(int findId, int componentIndex, const std::string& name) {
    engine::VideoPlayer* player = core::Ask<MovieDisplays>().FindPlayer(findId, componentIndex);
    if (!player) return;
    const Place place = Find(name);
    Watch(*player, place);
    player->Open(place.path, place.isFullPath);
}

void MoviePlayHelper::PlayUIVideoFullPath(int findId, int componentIndex, const std::string& path) {
    // The path goes to the player as it is: neither Find nor Watch takes part in this call.
    if (engine::VideoPlayer* player = core::Ask<MovieDisplays>().FindPlayer(findId, componentIndex)) player->Open(path);
}

void MoviePlayHelper::SetVidoVolume(float volume, int findId, int componentIndex) {
    if (movieView_) movieView_->SetVolume(volume);
    // Both can change in one call: the film over the whole screen always takes the volume, a
    // window only where findId is above 0.
    engine::VideoPlayer* player = findId > 0 ? core::Ask<MovieDisplays>().FindPlayer(findId, componentIndex) : nullptr;
    if (player) player->volume = volume;
}

}  // namespace media
