#pragma once

#include <array>
#include <deque>
#include <memory>
#include <vector>

#include "client/global/GameParts.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/maths/Geometry.h"
#include "object/info/PickResult.h"
#include "resource/items/ResourceRef.h"

namespace object {

class DropItemBatch;

/// A thing on the ground. It is one of a hundred copies in one mesh, so moving it costs next to nothing.
class DropItem {
public:
    int Index() const { return index_; }  ///< among the copies
    int ID() const { return id_; }        ///< the caller's; -1 once it is released
    bool Enable() const { return isUsed_; }
    engine::Value Sender;  ///< anybody's

    engine::Vector3 Position() const;
    void SetPosition(engine::Vector3 position);
    float Scale() const;
    void SetScale(float scale);
    /// It isn't seen any more, and another one takes its place. A second call does nothing.
    void Release();

private:
    friend class DropItemBatch;
    void Write(engine::Vector4 place);

    DropItemBatch* batch_ = nullptr;
    int index_ = 0, id_ = -1;
    bool isUsed_ = false;
};

/// A node that shows up to a hundred of them, with the mesh of their model and a material of its own.
class DropItemBatch : public std::enable_shared_from_this<DropItemBatch> {
public:
    static constexpr int MaxCount = 100;

    DropItemBatch();
    ~DropItemBatch();

    /// Nothing is seen before. The material reads "_Transforms", a place and a scale for each copy, and "_Rotation",
    /// which all share.
    void Show(engine::Node& parent, int number, engine::Mesh& mesh, const engine::Material& look);

    int Remains() const { return static_cast<int>(free_.size()); }
    /// Rises whenever it has room again.
    int OpenedAt() const { return openedAt_; }
    /// The place that is free for longest. It needs one.
    std::shared_ptr<DropItem> CreateItem(int id);
    void SetRotation(engine::Quaternion rotation);
    void Update();
    const std::array<DropItem, MaxCount>& Items() const { return items_; }

private:
    friend class DropItem;
    engine::Handle<engine::Node> node_;
    engine::Handle<engine::Material> material_;
    std::array<engine::Vector4, MaxCount> places_{};
    std::array<DropItem, MaxCount> items_;
    std::deque<int> free_;
    bool isDirty_ = true;
    int openedAt_;
    static inline int s_openings = 0;
};

/// Makes things on the ground, all of one model:
///
///     std::shared_ptr<DropItem> coin = DropMergeManager::background()->CreateItem(id);
///     coin->SetPosition(place);
class DropItemCreator {
public:
    DropItemCreator() = default;
    ~DropItemCreator();

    /// What was made before is seen from now on. Throws engine::DataError for a model that shows nothing. It takes the
    /// model over.
    void SetModel(engine::Node& model);

    std::shared_ptr<DropItem> CreateItem(int id);
    /// Of all things.
    engine::Quaternion Rotation() const { return rotation_; }
    void SetRotation(engine::Quaternion rotation);
    void UpdateBatches();
    /// Adds what the ray hits, the nearest first, as script::PickResultVo of the kind eDropItem.
    void Pick(PickResult& pick) const;

private:
    void Show(std::size_t batch);

    engine::Handle<engine::Node> model_, root_;
    engine::Handle<engine::Mesh> mesh_;
    engine::Bounds shape_;  ///< of one thing
    engine::Handle<engine::Material> look_;
    engine::Quaternion rotation_;
    std::vector<std::shared_ptr<DropItemBatch>> batches_;
};

/// Loads the model of things on the ground when the game starts. Taps in the true world find them.
class DropMergeManager : public client::DropMerge {
public:
    DropMergeManager();
    ~DropMergeManager();

    /// Null where the game has no such model, or it can't be had.
    static DropItemCreator* background() { return s_latest ? s_latest->creator_.get() : nullptr; }
    void LoadDropMergeRes() override;
    /// Once a frame.
    void Update();

private:
    void OnDropResLoaded();
    void OnExtendPick(PickResult& pick);

    resource::ResourceRef model_;
    std::unique_ptr<DropItemCreator> creator_;
    int listener_;
    core::Provided<client::DropMerge> provided_{*this};
    static inline DropMergeManager* s_latest = nullptr;
};

}  // namespace object
