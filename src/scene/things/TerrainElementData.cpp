/*
 * Reads and writes the records of terrain elements and keeps them by id. One Transfer template
 * serves both directions and both kinds of stream, so the order of its calls is the format.
 * ReadBinary and ReadText take apart what surrounds the records and leave each one to ReadRecord.
 * Records are handed out as shared pointers to const, so one that is removed lives on with whoever
 * holds it.
 */
#include "scene/things/TerrainElementData.h"

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "resource/stored/Transfer.h"

namespace scene {

using core::FrameworkLog;
using core::QelmarStream;
using core::TextTokenStream;
using render::ColliderShapeType;

ENGINE_DEFINE(NpcDataResource, resource::ResourceItem, "Tessark.SceneSystem.Resource.NpcDataResource") {}

namespace {

std::shared_ptr<render::ShapeData> CreateShape(int stored) {
    const ColliderShapeType type = render::ColliderShapeTypeUtil::FromInt(stored);
    if (type == ColliderShapeType::CST_Circle) return std::make_shared<render::CircleShapeData>();
    if (type == ColliderShapeType::CST_Quad) return std::make_shared<render::QuadShapeData>();
    if (type == ColliderShapeType::CST_Triangle) return std::make_shared<render::TriangleShapeData>();
    // What follows can't be read without knowing its shape, so reading ends here.
    throw engine::DataError("暂不支持");
}

}  // namespace

template <class Stream>
void TerrainElementData::Transfer(Stream& stream, int version) {
    resource::Transfer(stream, id, resourceId, name);
    // Version 1 has no type; such a record keeps eTET_Default.
    if (version > 1) {
        int number = static_cast<int>(type);
        resource::Transfer(stream, number);
        type = TerrainElementTypeUtil::ToType(number);
    }
    resource::Transfer(stream, hasCollider);
    // Nothing of the shape is stored then. A record just read keeps its default circle, so the
    // pointer still isn't null.
    if (!hasCollider) return;
    if (stream.IsRead()) {
        shape = CreateShape(stream.ReadInt());
        shape->Load(stream);
    } else {
        // The number comes first, because reading has to make the right class before it can load
        // the rest.
        stream.WriteInt(static_cast<int>(shape->shapeType));
        shape->Save(stream);
    }
}
// The template's body is in this file, so each stream it is used with needs a line here.
template void TerrainElementData::Transfer(QelmarStream&, int);
template void TerrainElementData::Transfer(TextTokenStream&, int);

// ---- All of them ----

template <class Source>
void NpcDataResource::ReadRecord(Source& stream, int version) {
    const auto record = std::make_shared<TerrainElementData>();
    record->Transfer(stream, version);
    // Of records with the same id the last one read stays, unlike in Add.
    records_[record->id] = record;
}

bool NpcDataResource::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    ReadBinary(*m_dataStream);
    isLoaded_ = true;
    return true;
}

bool NpcDataResource::ReadBinary(QelmarStream& stream) {
    constexpr std::size_t kLeastBytes = 11;
    // Comes before the version check, so refused data leaves no records behind.
    Clear();
    const int version = stream.ReadInt();
    if (version > TerrainElementData::kNewestVersion) {
        engine::Log::Error("引擎版本过低");
        return false;
    }
    stream.ReadString();  // what the data is called
    for (int rest = resource::ReadCount(stream, kLeastBytes); rest > 0; --rest) ReadRecord(stream, version);
    return true;
}

/// Tools put names between the values.
bool NpcDataResource::ReadText(TextTokenStream& text) {
    Clear();
    const int version = text.ReadInt();
    if (version > TerrainElementData::kNewestVersion) {
        engine::Log::Error("NPC数据读取异常，无法使用低版本逻辑(" + std::to_string(TerrainElementData::kNewestVersion) +
                           ") 解析高版本数据(" + std::to_string(version) + "）");
        return false;
    }
    // The tokens skipped here and in the loop are names. Each call has to match one in the text;
    // one too few would shift all values after it.
    text.ReadToken();
    const int count = resource::ReadCount(text, 1);
    text.ReadToken();
    for (int rest = count; rest > 0; --rest) {
        text.ReadInt();  // the id, which the record has too
        text.ReadToken();
        ReadRecord(text, version);
        text.ReadToken();
    }
    // The binary way leaves this to Parse.
    isLoaded_ = true;
    return true;
}

NpcDataResource::Record NpcDataResource::Get(int id) const {
    // Only logged. The search goes on, as Add can put records in without any loading.
    if (!isLoaded_) engine::Log::Error("NPC资源未加载");
    const auto found = records_.find(id);
    return found == records_.end() ? nullptr : found->second;
}

bool NpcDataResource::Add(int id, Record record) {
    // Doesn't replace what is there. A null record is refused with the same warning.
    if (record && records_.emplace(id, std::move(record)).second) return true;
    FrameworkLog::Warning("ID已被使用" + std::to_string(id));
    return false;
}

void NpcDataResource::ReleaseAssets() {
    Clear();
    isLoaded_ = false;
}

}  // namespace scene
