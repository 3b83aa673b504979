/*
 * Puts copies of node trees from the loaded bundles into the scene and keeps track of them by
 * name. Add clones, Find looks up the handle, and Unload destroys the copy but leaves the bundle's
 * own node for the next Add.
 */
#include "engine/bundle/Scenes.h"

#include <string>
#include <unordered_map>

#include "engine/bundle/AssetBundle.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"

namespace engine::Scenes {
namespace {

std::unordered_map<std::string, Handle<Node>>& Added() {
    static auto& added = *new std::unordered_map<std::string, Handle<Node>>;
    return added;
}

}  // namespace

Node* Add(std::string_view name) {
    if (Find(name)) {
        Log::Error("the scene " + std::string(name) + " is there already");
        return nullptr;
    }
    for (AssetBundle* bundle : FindObjects<AssetBundle>()) {
        Node* stored = bundle->LoadAsset<Node>(name);
        // Also null when this bundle has the name for another type, so the search goes on.
        if (!stored) continue;
        Node* scene = stored->Clone();
        // The stored node may carry a name its loader gave it, but Added() is keyed by the
        // requested one.
        scene->name = name;
        Added()[scene->name] = scene;
        return scene;
    }
    Log::Error("no loaded bundle has the scene " + std::string(name));
    return nullptr;
}

Node* Find(std::string_view name) {
    auto found = Added().find(std::string(name));
    return found == Added().end() ? nullptr : found->second.Get();
}

bool Unload(std::string_view name) {
    Node* scene = Find(name);
    if (!scene) return false;
    // Erased first, since the name may be a view of the scene's own name, which dies with it.
    Added().erase(std::string(name));
    DestroyImmediate(scene);
    return true;
}

}  // namespace engine::Scenes
