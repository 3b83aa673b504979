#pragma once

#include <map>
#include <memory>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "core/service/Provided.h"
#include "object/features/ShadowFeature.h"
#include "object/quads/CombineItem.h"
#include "object/quads/DropItems.h"

namespace object {

/// Draws many small things in few calls: the round shadows of figures, pictures on the screen, things on the ground.
///
/// Callers get ids and change quads by them. An id is its type times 100,000,000, and a number. Main thread only.
class CombineObjectManager : public core::Service<CombineObjectManager>, public BlobShadows {
    ENGINE_TYPE(CombineObjectManager);

public:
    CombineObjectManager();
    ~CombineObjectManager() override;

    // ---- Types, each with one item. Single quads have none. ----

    /// 1, or 0 where the type has one already.
    int AddCombineItem(std::shared_ptr<CombineItemBase> item);
    /// None where the type has none.
    std::shared_ptr<CombineItemBase> GetCombineItem(core::CombineType type) const;
    void SetVisibleByType(core::CombineType type, bool visible);
    /// With all its quads.
    void DestroyByType(core::CombineType type);

    // ---- Quads. What is passed for an unknown id does nothing and gives false. ----

    /// -1 where the type has no item.
    int CreateCombineObject(core::CombineType type, float x, float y, float width, float height);
    /// One with a texture of its own, of type eCT_Object. `selfManaged` 1 leaves it out of SetVisibleByType.
    int CreateTextureObject(engine::Handle<engine::Texture> texture, int selfManaged = 0);
    void DeleteCombineObject(int id);
    void RemoveCombineObject(int id) { DeleteCombineObject(id); }

    bool SetCombinePos(int id, float x, float y);
    bool SetCombineSize(int id, float width, float height);
    bool SetCombineRect(int id, float x, float y, float width, float height);
    /// The part of the texture that it shows, and its colour.
    bool SetCombineParamA(int id, float u, float v, float width, float height);
    bool SetCombineParamB(int id, float red, float green, float blue, float alpha);
    /// These two are for single quads.
    void SetCombineValue(int id, int tag);
    void SetCombineVisible(int id, bool visible);

    static int MakeCombineId(core::CombineType type, int index);
    static core::CombineType GetCombineType(int id);
    static int GetCombineIndex(int id) { return id % CombineRecordPool::kIdRange; }

    // ---- The shadows of figures ----

    int Add(engine::Vector2 place, float size) override;
    void Move(int id, engine::Vector2 place, float size) override;
    void Remove(int id) override { DeleteCombineObject(id); }

    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void PrepareRender() override;

private:
    void ShowShadows(bool on);
    void HideShadows() { ShowShadows(false); }
    /// None, with a warning in the log, where there is none.
    QuadCombineObject* FindObject(int id) const;
    CombineRecord* FindRecord(int id) const;

    std::map<core::CombineType, std::shared_ptr<CombineItemBase>> items_;
    std::map<int, std::unique_ptr<QuadCombineObject>> objects_;
    std::vector<int> freeObjects_;  ///< numbers, the oldest first
    DropMergeManager drops_;
    int whenReleased_;
    core::Provided<BlobShadows> provided_{*this};
};

}  // namespace object
