/*
 * Reads a mesh from a token stream into plain lists, makes the engine mesh from them, and writes
 * the same layout. Long lists may be spread over several steps: a reader that runs out of its
 * share has its token repeated and goes on from the length its list has reached. When all is read,
 * OnFinished checks the triangles, and BuildMesh, a separate call, moves the lists into the mesh.
 * Flags have to come before vertices, since they tell which channels follow.
 */
#include "resource/kinds/MeshLoader.h"

#include <algorithm>
#include <array>
#include <limits>
#include <utility>

#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace resource {
namespace {

using engine::Color;
using engine::Matrix4x4;
using engine::Vector2;
using engine::Vector3;

enum MeshToken {
    kName = 221,
    kBounds = 222,
    kFlags = 223,
    kVertices = 250,
    kTriangles = 251,
    kBindPoses = 253,
    kMeshEnd = 399
};
constexpr int kVersion = 1;
/// The count, and the number and weight of one bone.
constexpr std::size_t kSmallestWeight = 1 + 2 + sizeof(float);

}  // namespace

ENGINE_DEFINE(MeshLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.MeshLoader") {}

int MeshLoader::EndToken() const {
    return kMeshEnd;
}

void MeshLoader::HandleToken(int token) {
    bool isComplete = true;
    switch (token) {
        case kName:
            meshName_ = m_stream->ReadString();
            break;
        case kBounds: {
            // The maximum is stored first, so it is read into a variable before the call that
            // takes the minimum as its first argument.
            const Vector3 max = ReadVector3();
            bounds_ = engine::Bounds::FromMinMax(ReadVector3(), max);
            break;
        }
        case kFlags:
            // The order of this list is the stored order of the flags, the same as in Write.
            for (bool* flag :
                 {&has_.notReadable, &has_.normals, &has_.uv0, &has_.uv1, &has_.uv2, &has_.boneWeights, &has_.colors})
                *flag = m_stream->ReadBool();
            // Write puts a short after the flags; it is read only to get past it.
            m_stream->ReadShort();
            break;
        case kVertices:
            isComplete = ReadVertices();
            break;
        case kTriangles:
            isComplete = ReadTriangles();
            break;
        case kBindPoses:
            isComplete = ReadBindPoses();
            break;
        default:
            engine::Log::Error("未知Token" + std::to_string(token) + " 资源" + m_name);
            m_valid = false;
    }
    // An unfinished list keeps its token pending, which tells its reader on the next call not to
    // read the count again or clear what it has. Zero means that a block starts afresh.
    pendingToken_ = isComplete ? 0 : token;
    m_repeatToken = !isComplete;
}

// Appends until the list holds count_ items, so the list's size is the whole record of progress:
// with a count of 10 and a pause after 4, the next call reads 6. The units add up across lists. A
// pause may fall on the last item; the next call then returns true at once.
template <class T, class Read>
bool MeshLoader::Fill(std::vector<T>& list, Read read, int units) {
    while (static_cast<int>(list.size()) < count_) {
        list.push_back(read());
        stepUnits_ += units;
        if (parseAtOnce_ || stepUnits_ < UnitsPerStep) continue;
        stepUnits_ = 0;
        return false;
    }
    return true;
}

// Channels are stored one after another, each for all vertices. On a repeated call the finished
// lists pass at once, and the chain goes on at the first one that is short. Its order has to match
// Write.
bool MeshLoader::ReadVertices() {
    if (pendingToken_ == 0) {
        const std::size_t channels = std::size_t{has_.uv0} + has_.uv1 + has_.uv2;
        // The fewest bytes that one vertex can take with these flags. Bone weights count with
        // their one-bone form, 7 bytes: the count, the bone's number and its weight.
        count_ = ReadCount(sizeof(Vector3) * (1 + has_.normals) + sizeof(Vector2) * channels +
                           kSmallestWeight * has_.boneWeights + sizeof(Color) * has_.colors);
        positions_.clear();
        normals_.clear();
        for (std::vector<Vector2>& channel : uv_) channel.clear();
        boneWeights_.clear();
        colors_.clear();
    }
    auto readVector2 = [this] { return ReadVector2(); };
    auto readVector3 = [this] { return ReadVector3(); };
    return Fill(positions_, readVector3) && (!has_.normals || Fill(normals_, readVector3)) &&
           (!has_.uv0 || Fill(uv_[0], readVector2)) && (!has_.uv1 || Fill(uv_[1], readVector2)) &&
           (!has_.uv2 || Fill(uv_[2], readVector2)) &&
           (!has_.boneWeights || Fill(boneWeights_, [this] { return ReadBoneWeight(); })) &&
           (!has_.colors || Fill(colors_, [this] { return m_stream->ReadColor(); }));
}

// A stored count of 0 or 1 reads one bone, 2 or more reads two. Entries that aren't read keep the
// defaults of BoneWeight.
engine::BoneWeight MeshLoader::ReadBoneWeight() {
    engine::BoneWeight bones;
    const int stored = m_stream->ReadOneByte() >= 2 ? 2 : 1;
    for (int i = 0; i < stored; ++i) {
        bones.boneIndex[i] = m_stream->ReadUShort();
        bones.weight[i] = m_stream->ReadFloat();
    }
    return bones;
}

// The count is of indices, not triangles: two triangles have 6.
bool MeshLoader::ReadTriangles() {
    if (pendingToken_ == 0) {
        count_ = ReadCount(sizeof(std::uint16_t));
        triangles_.clear();
    }
    return Fill(triangles_, [this] { return m_stream->ReadUShort(); });
}

// The floats are stored in the transposed order of Matrix4x4's own array, hence the turn after
// reading. A matrix counts as 16 units, one for each float.
bool MeshLoader::ReadBindPoses() {
    if (pendingToken_ == 0) {
        count_ = ReadCount(sizeof(Matrix4x4));
        bindPoses_.clear();
    }
    auto readRows = [this] {
        Matrix4x4 matrix;
        for (float& value : matrix.m) value = m_stream->ReadFloat();
        return matrix.Transpose();
    };
    return Fill(bindPoses_, readRows, 16);
}

// Checked only now because triangles may stand before the vertices in the stream. With 4 positions
// the indices 0 to 3 pass and 4 throws, before the base class finishes.
void MeshLoader::OnFinished() {
    if (std::ranges::any_of(triangles_, [&](int vertex) { return vertex >= static_cast<int>(positions_.size()); }))
        throw engine::DataError("the mesh " + m_name + " has triangles with vertices that it lacks");
    TokenStreamLoader::OnFinished();
}

// Does nothing before the reading has finished, and nothing while a mesh exists. The lists are
// moved out, so the loader keeps no second copy of them.
void MeshLoader::BuildMesh() {
    if (mesh_ || !m_finished) return;
    auto* mesh = engine::Create<engine::Mesh>();
    mesh_ = mesh;
    mesh->name = std::move(meshName_);
    mesh->SetVertices(std::exchange(positions_, {}));
    if (has_.normals) mesh->SetNormals(std::exchange(normals_, {}));
    const bool hasUv[] = {has_.uv0, has_.uv1, has_.uv2};
    // The vector taken out lives until the end of the statement, which is as long as the span over
    // it is needed by the call.
    for (int channel = 0; channel < 3; ++channel)
        if (hasUv[channel]) mesh->SetUV(channel, std::span<const Vector2>(std::exchange(uv_[channel], {})));
    if (has_.colors) mesh->SetColors(std::exchange(colors_, {}));
    // Bind poses are used only along with bone weights, and Write stores them on the same
    // condition.
    if (has_.boneWeights) {
        mesh->SetBoneWeights(std::exchange(boneWeights_, {}));
        mesh->SetBindPoses(std::exchange(bindPoses_, {}));
    }
    mesh->SetTriangles(std::exchange(triangles_, {}));
    // Set after the lists, so the stored bounds are those in force at the upload.
    mesh->bounds = bounds_;
    mesh->Upload(has_.notReadable);
}

void MeshLoader::Destroy() {
    TokenStreamLoader::Destroy();
    if (mesh_) engine::DestroyImmediate(mesh_);
}

// Writes the blocks in an order that the reader can follow, flags before vertices.
void MeshLoader::Write(core::QelmarStream& stream, const engine::Mesh& mesh, bool isReadable) {
    const std::vector<Vector3>& positions = mesh.Vertices();
    // Indices are stored in 16 bits, so 65536 vertices, numbered 0 to 65535, are the most that
    // fit.
    if (positions.size() > std::numeric_limits<std::uint16_t>::max() + std::size_t{1})
        throw engine::ArgumentError("the mesh " + mesh.name + " has too many vertices");
    const std::array<std::vector<Vector2>, 3> uv{mesh.UV(0), mesh.UV(1), mesh.UV(2)};
    // The reader has one count for all channels, so a channel is stored only if it has a value for
    // each vertex. With 100 positions and 80 normals, the flag is false and the normals are left
    // out. A mesh without vertices stores no channel.
    auto isWhole = [&](const auto& list) { return !positions.empty() && list.size() == positions.size(); };
    auto writeFlag = [&](bool flag) {
        stream.WriteBool(flag);
        return flag;
    };
    auto writeUv = [&](bool has, const std::vector<Vector2>& channel) {
        if (has)
            for (Vector2 each : channel) stream.WriteVector2Ref(each);
    };

    stream.WriteInt(kVersionToken);
    stream.WriteInt(kVersion);
    stream.WriteInt(kName);
    stream.WriteString(mesh.name);
    stream.WriteInt(kBounds);
    stream.WriteVector3(mesh.bounds.Max());
    stream.WriteVector3(mesh.bounds.Min());
    stream.WriteInt(kFlags);
    writeFlag(!isReadable);
    // Each initializer writes its flag and keeps it for the blocks below, so the order of these
    // variables is the stored order.
    const bool normals = writeFlag(isWhole(mesh.Normals())), uv0 = writeFlag(isWhole(uv[0])),
               uv1 = writeFlag(isWhole(uv[1])), uv2 = writeFlag(isWhole(uv[2])),
               boneWeights = writeFlag(isWhole(mesh.BoneWeights())), colors = writeFlag(isWhole(mesh.Colors()));
    stream.WriteShort(0);

    stream.WriteInt(kVertices);
    stream.WriteInt(static_cast<int>(positions.size()));
    for (const Vector3& each : positions) stream.WriteVector3(each);
    if (normals)
        for (const Vector3& each : mesh.Normals()) stream.WriteVector3(each);
    writeUv(uv0, uv[0]);
    writeUv(uv1, uv[1]);
    writeUv(uv2, uv[2]);
    if (boneWeights)
        for (const engine::BoneWeight& each : mesh.BoneWeights()) {
            // Two bones are written for each vertex, even if the second has no weight; further
            // ones aren't stored.
            stream.WriteOneByte(2);
            for (int i = 0; i < 2; ++i) {
                stream.WriteUShort(static_cast<std::uint16_t>(each.boneIndex[i]));
                stream.WriteFloat(each.weight[i]);
            }
        }
    if (colors)
        for (const Color& each : mesh.Colors()) stream.WriteColor(each);

    stream.WriteInt(kTriangles);
    stream.WriteInt(static_cast<int>(mesh.Triangles().size()));
    for (int vertex : mesh.Triangles()) stream.WriteUShort(static_cast<std::uint16_t>(vertex));
    if (boneWeights) {
        stream.WriteInt(kBindPoses);
        stream.WriteInt(static_cast<int>(mesh.BindPoses().size()));
        // Transposed here and turned back in ReadBindPoses, so the two have to change together.
        for (const Matrix4x4& pose : mesh.BindPoses())
            for (float value : pose.Transpose().m) stream.WriteFloat(value);
    }
    stream.WriteInt(kMeshEnd);
}

}  // namespace resource
