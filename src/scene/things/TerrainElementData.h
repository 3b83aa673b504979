#pragma once

#include <map>
#include <memory>
#include <string>

#include "render/picking/ColliderShape.h"
#include "resource/items/ResourceItem.h"

namespace core {
class TextTokenStream;
}

namespace scene {

enum class TerrainElementType : int { eTET_Default = 0, eTET_Fog = 1 };

namespace TerrainElementTypeUtil {
/// eTET_Default for an unknown number.
inline TerrainElementType ToType(int value) {
    return value == 1 ? TerrainElementType::eTET_Fog : TerrainElementType::eTET_Default;
}
}  // namespace TerrainElementTypeUtil

/// What a TerrainElement is made of.
struct TerrainElementData {
    int id = 0;
    int resourceId = 0;
    std::string name;
    TerrainElementType type = TerrainElementType::eTET_Default;
    bool hasCollider = true;
    /// Never null.
    std::shared_ptr<render::ShapeData> shape = std::make_shared<render::CircleShapeData>();

    static constexpr int kNewestVersion = 2;
    /// Reads or writes it. `Stream` is core::QelmarStream or core::TextTokenStream. Throws engine::DataError for a
    /// shape that elements can't have.
    template <class Stream>
    void Transfer(Stream& stream, int version = kNewestVersion);
};

/// The records of all terrain elements, by their ids.
class NpcDataResource : public resource::ResourceItem {
    ENGINE_TYPE(NpcDataResource);

public:
    static constexpr int kId = 17;
    using ResourceItem::ResourceItem;
    using Record = std::shared_ptr<const TerrainElementData>;

    bool IsLoaded() const override { return isLoaded_; }
    bool Parse() override;
    /// Both replace all records, and answer false for data that a newer client has written.
    bool ReadBinary(core::QelmarStream& stream);
    bool ReadText(core::TextTokenStream& text);

    /// None for an unknown id.
    Record Get(int id) const;
    /// False where the id is taken.
    bool Add(int id, Record record);
    void Remove(int id) { records_.erase(id); }
    void Clear() { records_.clear(); }

protected:
    void ReleaseAssets() override;

private:
    template <class Source>
    void ReadRecord(Source& stream, int version);

    std::map<int, Record> records_;
    bool isLoaded_ = false;
};

}  // namespace scene
