#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"
#include "ui/binding/PrefabBinder.h"
#include "ui/templates/UIPrefabRes.h"

namespace ui {

/// Gets the number by which the load's templates are released: UIResFacade::ExeDestroyResourcesByUid(uid, true).
using LoadCallBack = engine::Delegate<void(int uid)>;

/// One call that waits for templates.
class UILoadRequest : public std::enable_shared_from_this<UILoadRequest> {
public:
    std::vector<std::string> paths;
    bool onePerPath = false;  ///< each path gets an instance, not only the first
    /// The scripts' callbacks, for the first template that had to be loaded and for all. 0 for none.
    int mainPanelCallback = 0, allLoadedCallback = 0;
    LoadCallBack callback, onFailed;  ///< in place of these two
    int uid = 0;                      ///< by which the templates are released; 0 for nothing
    bool isAutomatic = false;

private:
    friend class UIPrefabRes;
    friend class UIResFacade;
    void OnResLoaded(const std::shared_ptr<UIPrefabRes>& cell);
    void OnResFailed();
    void CountDown();

    std::weak_ptr<UIResFacade> facade_;
    std::vector<std::string> missing_;  ///< those that had to be loaded
    std::size_t pending_ = 0;
    bool isMainCancelled_ = false, isCancelled_ = false, hasFailed_ = false;
    std::vector<int> findIds_;  ///< -1 where the template hasn't come yet
};

/// Where the windows of the interface come from, and how scripts name them.
///
/// A load is asked for by the templates' paths. Its callback gets find-ids: each names one instance, which is made
/// when somebody first asks for it. A part of an instance has an index besides, see PrefabBinder.
///
///     facade.ShapeLoad({"shop/item"}, {this, &ShopView::OnLoaded});
///     void ShopView::OnLoaded(int uid) {
///         uid_ = uid;
///         engine::Node* item =
///         UIResFacade::Instance->GetObjByFindId(UIResFacade::Instance->GetNewFindId("shop/item"));
///     }
///     UIResFacade::Instance->ExeDestroyResourcesByUid(uid_, true);    // when the shop closes
///
/// A template stays loaded while it has instances, or while a load that asked for it holds it by its uid, and
/// `DelayToUnLoad` seconds longer. Paths may have capital letters, which don't count. Main thread only.
class UIResFacade : public std::enable_shared_from_this<UIResFacade> {
    static UIResFacade& Find();

public:
    using Node = engine::Node;
    using Paths = std::vector<std::string>;
    using CellPtr = std::shared_ptr<UIPrefabRes>;
    using Cells = std::map<std::string, CellPtr>;

    /// The one that scripts use. They can take it away.
    static std::shared_ptr<UIResFacade>& inst;
    /// Throws where there is none.
    static constexpr core::OnDemand<UIResFacade, &Find> Instance{};

    static inline float DelayToUnLoad = 30;  ///< seconds
    static constexpr int CSHAPE_CALL_ID = -100;

    /// The templates that are loaded, by path. Scripts see the table itself.
    std::shared_ptr<Cells> pathDic = std::make_shared<Cells>();
    std::shared_ptr<Cells> PathDic() const { return pathDic; }
    /// None leaves an empty one.
    void SetPathDic(std::shared_ptr<Cells> cells) { pathDic = cells ? std::move(cells) : std::make_shared<Cells>(); }

    // ---- What there is ----

    /// 0 for an unknown path.
    static int GetResId(const std::string& path);
    /// It could be loaded now.
    static bool HasResByPath(const std::string& path, bool logMissing = true);
    bool IsResLoaded(const std::string& path) const;

    // ---- Instances ----

    /// For a further instance of a loaded template; -1 where it isn't loaded.
    int GetNewFindId(const std::string& path);
    /// For a node that is there already. DestoryStoryObject ends it.
    int CreateCellByGameObject(Node* object);
    /// False where there is none.
    bool DestroyObject(int findId);
    void DestoryStoryObject(int findId);
    /// Told before an instance ends.
    static inline engine::Delegate<void(int findId)> onDestroyObject;

    /// These give null where there is none.
    Node* GetObjByFindId(int findId) const;
    PrefabBinder* GetBinderByFindId(int findId) const;
    engine::Texture* GetTextureByFindId(int findId) const;
    /// Index 0 or -1 is the instance's top node.
    Node* GetObjByFindIdAndComponentID(int findId, int index) const;
    CellPtr GetResCell(int findId) const;
    /// Of the instance that it lies in; 0 outside all.
    int FindIdOf(const engine::Transform& transform) const;

    // ---- Loads. Scripts choose the uid that releases the templates; 0 holds none. ----

    /// The scripts' callbacks get the find-ids in a later frame.
    void LoadByPath(int mainPanelCallback, int allLoadedCallback, bool notifyMainPanel, const Paths& paths,
                    bool onePerPath, int uid);
    /// Gives the uid.
    int LoadByPathWithAutoUid(int mainPanelCallback, int allLoadedCallback, bool notifyMainPanel, const Paths& paths,
                              bool onePerPath);
    /// For the framework. Calls back before it returns where all is loaded. `onFailed` is called in place of the
    /// callback where some can't be had; the uid releases the others.
    void ShapeLoad(const Paths& paths, const LoadCallBack& callback, bool onePerPath = false,
                   const LoadCallBack& onFailed = {});
    /// Before its callback came: there will be none, and its templates are released.
    void UnloadShapeLoad(const LoadCallBack& callback);
    /// The scripts no longer wait with that callback.
    void Unload(int callbackId);

    void DestroyResource(const std::string& path);
    void DestroyResourcesByUid(int uid) { ExeDestroyResourcesByUid(uid, false); }
    void ExeDestroyResourcesByUid(int uid, bool automatic = false);

    // ---- Icons ----

    /// Shows an item's icon on a sprite, as soon as its atlas is loaded. Icons of a type whose atlases are numbered
    /// can come to lie on the other sprite; -1 for none.
    void SetItemIcon(int findId, int index, const std::string& iconName, int iconType, bool pixelPerfect,
                     int otherFindId, int otherIndex);
    /// Names the atlas of an icon type. A type below 0 has the atlas forgotten.
    static void AddIconTypeAtlas(int iconType, const std::string& atlasName);

    // ---- For loads, and for scripts that know the old ways ----

    void StoreResCell(const CellPtr& cell);
    void MainPanelLoaded(const std::shared_ptr<UILoadRequest>& request, const CellPtr& cell, int callback);
    void AllResLoadComplete(const std::shared_ptr<UILoadRequest>& request);
    void CacheCurrentState(int /*viewId*/) {}
    void CompareCurrentState(int /*viewId*/) {}

private:
    using RequestPtr = std::shared_ptr<UILoadRequest>;
    using Groups = std::map<int, Paths>;

    void LoadPaths(const RequestPtr& request, bool notifyMainPanel);
    Groups& GroupsOf(bool automatic) { return automatic ? autoUidGroups_ : uidGroups_; }
    void FillFindIds(UILoadRequest& request);
    void TryReleasePath(const std::string& path);
    UIPrefabInstance* Find(int findId) const;

    int findIdCounter_ = 0, autoUidCounter_ = 0;
    std::unordered_map<int, UIPrefabRes::InstancePtr> instances_;
    Groups uidGroups_, autoUidGroups_;
    std::map<std::string, int> pathRefCounts_;  ///< how often groups hold it
    std::vector<RequestPtr> running_;
};

}  // namespace ui
