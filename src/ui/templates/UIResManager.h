#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/enums/WorldTypes.h"
#include "core/objects/Service.h"
#include "data/table/CsvTableHolder.h"
#include "engine/objects/Value.h"
#include "resource/items/ResourceRef.h"

namespace engine {
class Node;
class Texture;
}  // namespace engine

namespace ui {

/// The resource of each name that the interface uses.
class UIInfoTable : public data::CsvTableHolder {
    ENGINE_TYPE(UIInfoTable);

public:
    UIInfoTable() { lazyRecords = false; }
    struct UIInfoRow {
        std::string name;
        int resId = 0;
    };
    /// The name in small letters. Null where there is none.
    const UIInfoRow* GetRow(const std::string& name) const;
    void AddRow(UIInfoRow row);
    void RemoveRow(const std::string& name) { rows_.erase(name); }

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::map<std::string, UIInfoRow> rows_;
};

/// The user value and object are those of the request.
using ObjectLoadedCallback =
    engine::Delegate<void(const engine::Value& object, int userValue, const engine::Value& userObject)>;

/// What a request says besides the name.
struct UIResRequest {
    /// Gets the result where it isn't there yet.
    ObjectLoadedCallback callback{};
    int userValue = 0;
    engine::Value userObject{};
    /// Called in place of the callback where the resource can't be had, within the request if that is known then.
    engine::Delegate<void()> onFailed{};
    /// These go to the resource manager.
    int priority = 0;
    std::optional<int> resExr{};
    engine::Value argument{};
};

/// Makes instances of windows, effects and textures by the names that the interface has for them.
///
/// A resource stays loaded until DestroyUIByName unloads it. Names are in small letters. What fails is logged. Main
/// thread only.
class UIResManager : public core::Service<UIResManager> {
    ENGINE_TYPE(UIResManager);

public:
    using Node = engine::Node;

    UIResManager() : Service(true, core::eUIResourceSingleton, core::eUIResourceSingleton) {}

    /// These three give an instance at once where the resource is loaded, else null: then the callback gets it. A load
    /// that ends within the call does both.
    Node* CreateUIByName(const std::string& name, const UIResRequest& request = {});
    /// One that widgets can lie above and below.
    Node* CreateUIEffectByName(const std::string& name, const UIResRequest& request = {});
    engine::Texture* LoadUITextureByName(const std::string& name, const UIResRequest& request = {});

    /// True where it is loaded already; the callback isn't called then.
    bool PreLoadUIResByName(const std::string& name, const UIResRequest& request = {});
    bool PreLoadUIResByNameForLua(const std::string& name, const UIResRequest& request = {}) {
        return PreLoadUIResByName(name, request);
    }
    /// Of a window that has no name of its own. False for any other resource.
    bool LoadUIByResId(const std::string& name, int resId);

    /// Ends an instance, unless it is none, and the resource itself if `unload` says so: a window's template only
    /// when no find-id is left.
    virtual void DestroyUIByName(const std::string& name, const engine::Value& instance, bool unload);

    /// It could be loaded now.
    bool HasUIResByName(const std::string& name, bool logMissing = true) const;
    /// 0 to 1; -1 where nobody has asked for it.
    float GetUILoadProgress(const std::string& name) const;
    /// None where nobody has asked for it.
    resource::ResourcePtr GetResItemByName(const std::string& name) const;
    /// 0 for an unknown name.
    int GetResIdByName(const std::string& name) const;
    /// Instances that were given out and didn't come back.
    int GetUIObjectNums() const { return objectCount_; }

    /// Has widgets lie above and below an effect.
    static void PrepareUIEffect(Node* effect);

    void InitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void UnInitSingleton() override;

private:
    enum class Use { eWindow, eEffect, eTexture, ePreload };
    struct Waiting {
        Use use;
        UIResRequest request;
    };
    struct Entry {
        resource::ResourceRef resource;
        std::vector<Waiting> waiting;
    };

    engine::Value Get(const std::string& name, Use use, const UIResRequest& request);
    int FindResource(const std::string& name, Use use) const;
    engine::Value MakeInstance(resource::ResourceItem& item, Use use);
    void OnLoadEnded(const std::string& name);
    static void Fail(Entry& entry);

    std::map<std::string, std::shared_ptr<Entry>> cache_;
    int objectCount_ = 0;
};

}  // namespace ui
