/*
 * Puts an icon on a sprite from a loaded atlas of its type, or loads the type's atlases once for
 * everyone who asks meanwhile. SetItemIcon joins a pending request, succeeds at once or starts a
 * load, and OnLoaded then serves those who wait. A sprite waits for one icon at most, the latest.
 * Shared Load objects hold what was loaded until ClearIconAtlas drops the paths.
 */
#include "ui/templates/IconAtlasCache.h"

#include <algorithm>

#include "client/log/CLog.h"
#include "engine/log/Error.h"
#include "ui/templates/UIResFacade.h"

namespace ui {

/// Of numbered atlases; further ones aren't looked at.
constexpr int kMostAtlases = 30;

struct IconAtlasCache::Load {
    explicit Load(int uid) : uid(uid) {}
    ~Load() {
        // The facade may be gone by the time the last path lets go.
        if (UIResFacade::inst) UIResFacade::inst->ExeDestroyResourcesByUid(uid, true);
    }
    Load(const Load&) = delete;
    const int uid;
};

void IconAtlasCache::SetItemIcon(UISprite& sprite, const Icon& icon, UISprite* alternative) {
    const auto base = iconTypeAtlas_.find(icon.type);
    if (base == iconTypeAtlas_.end())
        throw engine::ArgumentError("no atlas was named for icons of type " + std::to_string(icon.type));
    // Comes before the search so that an icon asked for earlier can't replace this one when its
    // load ends.
    if (UpdateWaiting(sprite, icon)) return;

    const bool isNumbered = UIResFacade::HasResByPath(base->second + "0", false);
    std::vector<std::string> paths;
    bool needsLoad = false;
    for (int i = 0; i < (isNumbered ? kMostAtlases : 1); ++i) {
        const std::string path = isNumbered ? base->second + std::to_string(i) : base->second;
        // Stops at the first gap: with 0, 1 and 3 there, 3 isn't looked at.
        if (!UIResFacade::HasResByPath(path, false)) break;
        if (!UIResFacade::Instance->IsResLoaded(path))
            needsLoad = true;
        else if (TryApply(sprite, path, icon, i == 0 ? nullptr : alternative))
            return;
        // Loaded atlases that lack the icon are listed too, so a request covers the whole set. If
        // none needs loading, the sprite stays as it is.
        paths.push_back(path);
    }
    if (needsLoad) BeginLoad(icon.type, {&sprite, icon}, std::move(paths));
}

/// True where the sprite now waits for this icon.
bool IconAtlasCache::UpdateWaiting(const UISprite& sprite, const Icon& icon) {
    RemoveSprite(sprite);
    const auto request = pending_.find(icon.type);
    if (request == pending_.end()) return false;
    request->second->waiting.push_back({&sprite, icon});
    return true;
}

bool IconAtlasCache::RemoveSprite(const UISprite& sprite) {
    // Clearing one queue is enough, since a sprite leaves its old one before it joins another.
    for (const auto& [type, request] : pending_)
        if (std::erase_if(request->waiting, [&](const Waiting& entry) { return entry.sprite.Get() == &sprite; }))
            return true;
    return false;
}

bool IconAtlasCache::TryApply(UISprite& sprite, const std::string& path, const Icon& icon, UISprite* alternative) {
    Atlas& known = atlases_[path];
    if (!known.atlas) {
        UIResFacade& facade = *UIResFacade::Instance;
        engine::Node* node = facade.GetObjByFindId(known.findId);
        // The new find-id is stored for the next try and for ClearIconAtlas, which destroys the
        // object by it.
        if (!node) node = facade.GetObjByFindId(known.findId = facade.GetNewFindId(path));
        if (!node) return false;
        known.atlas = node->GetComponent<UIAtlas>();
        node->SetActive(false);
    }
    if (!known.atlas || !known.atlas->GetSprite(icon.name)) return false;
    UISprite* shown = &sprite;
    if (alternative) {
        alternative->GetTransform().SetLocalPosition(sprite.GetTransform().LocalPosition());
        sprite.GetNode().SetActive(false);
        alternative->GetNode().SetActive(true);
        shown = alternative;
    }
    shown->SetAtlas(known.atlas.Get());
    shown->SetSpriteName(icon.name);
    if (icon.pixelPerfect) shown->MakePixelPerfect();
    return true;
}

void IconAtlasCache::BeginLoad(int iconType, const Waiting& first, std::vector<std::string> paths) {
    const auto request = std::make_shared<Request>();
    request->waiting = {first};
    request->paths = std::move(paths);
    // Entered before the load starts: a callback that came at once would otherwise find nothing to
    // erase, and the type would stay pending.
    pending_[iconType] = request;
    UIResFacade::Instance->ShapeLoad(
        request->paths, [this, iconType, request](int uid) { OnLoaded(iconType, request, uid); }, false,
        [this, iconType, request](int uid) { OnLoaded(iconType, request, uid); });
}

/// Also where only some of them have come.
void IconAtlasCache::OnLoaded(int iconType, const std::shared_ptr<Request>& request, int uid) {
    pending_.erase(iconType);
    // The paths share one Load: with two of them, clearing the first releases nothing yet, and
    // clearing the second ends the load.
    const auto load = std::make_shared<Load>(uid);
    for (const std::string& path : request->paths) loads_[path].push_back(load);
    for (const Waiting& entry : request->waiting) {
        UISprite* sprite = entry.sprite.Get();
        // A sprite that is gone by now gives null and is skipped.
        for (std::size_t i = 0; sprite && i < request->paths.size(); ++i)
            if (UIResFacade::Instance->IsResLoaded(request->paths[i]) &&
                TryApply(*sprite, request->paths[i], entry.icon))
                break;
    }
}

void IconAtlasCache::ClearIconAtlas(const std::string& atlasPath) {
    const auto atlas = atlases_.find(atlasPath);
    const auto text = [](bool is) { return is ? "True" : "False"; };
    const bool isKnown = atlas != atlases_.end();
    client::CLog::Info("clear icon atlas:" + atlasPath + " atlasContain:" + text(isKnown) +
                       " uiidContain:" + text(loads_.contains(atlasPath)) +
                       " findidContain:" + text(isKnown && atlas->second.findId != -1));
    // Done even for an unknown atlas, as one can be loaded without TryApply having met it.
    loads_.erase(atlasPath);
    if (!isKnown) return;
    // Copied first, as the erase below makes the iterator invalid.
    const int findId = atlas->second.findId;
    atlases_.erase(atlas);
    UIResFacade::Instance->DestroyObject(findId);
    UIResFacade::Instance->DestroyResource(atlasPath);
}

}  // namespace ui
