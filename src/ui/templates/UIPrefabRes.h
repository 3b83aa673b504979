#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/OnDemand.h"
#include "engine/graphics/Texture.h"
#include "ui/binding/PrefabBinder.h"

namespace ui {

class UILoadRequest;
class UIResFacade;

/// One copy of a template, under its find-id. It is made when somebody first asks for it.
class UIPrefabInstance {
public:
    using Node = engine::Node;

    UIPrefabInstance(std::string path, int findId) : path_(std::move(path)), findId_(findId) {}

    int findId() const { return findId_; }
    const std::string& path() const { return path_; }

    /// Null once it was destroyed, and where the template isn't loaded.
    Node* obj() {
        if (!isMade_) Clone();
        return obj_.Get();
    }
    /// Makes none.
    const Node* MadeObj() const { return obj_.Get(); }
    /// Null for a template without.
    PrefabBinder* binder() {
        if (!isMade_) Clone();
        return binder_.Get();
    }
    /// The template itself as a texture.
    engine::Texture* texture();
    /// Takes a node that is there in place of a copy.
    void SetObj(Node* object);
    /// Gives everything back.
    void Destory();

private:
    void Clone();
    void Take(Node& object);

    const std::string path_;
    const int findId_;
    engine::Handle<Node> obj_;
    engine::Handle<PrefabBinder> binder_;
    engine::Handle<engine::Texture> texture_;
    bool isMade_ = false;
};

/// A template: whether it is loaded, who waits for it, and its instances.
class UIPrefabRes : public std::enable_shared_from_this<UIPrefabRes> {
public:
    using InstancePtr = std::shared_ptr<UIPrefabInstance>;

    explicit UIPrefabRes(std::string path) : path(std::move(path)) {}

    const std::string path;
    const std::map<int, InstancePtr>& intanceDic() const { return instances_; }
    int InstanceCount() const { return static_cast<int>(instances_.size()); }
    /// When the last instance went; seconds of UnscaledNow.
    double releaseTime = 0;

    // ---- Loading ----

    /// The request hears of the template's end, before this returns where it is loaded already. Requests for a
    /// template that is on its way share one load.
    static void Load(const std::string& path, const std::shared_ptr<UILoadRequest>& request);

    // ---- Instances. Find-ids come from the facade. ----

    InstancePtr CreateInstance(int findId);
    /// For a node that is there already.
    InstancePtr AddInstanceObject(int findId, engine::Node* object);
    /// False where there is none.
    bool DestroyInstance(int findId);
    /// Null where there is none.
    UIPrefabInstance* Find(int findId) const;
    PrefabBinder* GetBinderById(int findId) const;
    engine::Node* GetObjById(int findId) const;
    engine::Texture* GetTexture(int findId) const;
    /// Takes those over whose ids it hasn't.
    void MergeInstances(UIPrefabRes& other);
    void Clear() { instances_.clear(); }

    /// Without instances it waits to be unloaded.
    void Destory();
    /// Ends the template itself. Logged and ignored while it has instances.
    void Unload();

private:
    void OnLoadEnded(bool isLoaded);

    std::vector<std::shared_ptr<UILoadRequest>> requests_;
    std::map<int, InstancePtr> instances_;

    static inline std::map<std::string, std::shared_ptr<UIPrefabRes>> s_loading_;
};

/// The templates that nobody uses any more. Each is unloaded when UIResFacade::DelayToUnLoad is over.
class UIResRetainList {
public:
    static constexpr core::OnDemand<UIResRetainList> Instance{};

    void AddPath(const std::string& path);
    /// It is in use again.
    void RemovePath(const std::string& path);
    /// Each frame.
    void CheckExpired();

private:
    std::vector<std::string> paths_;
};

/// What scripts call to end a template by its name.
struct UIObjectBridgeManager {
    static void DestroyUIByName(const std::string& name, bool unload);
};

}  // namespace ui
