#pragma once

#include <memory>
#include <span>

#include "engine/maths/Geometry.h"
#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine {

/// A corner of one of many quads that are drawn at once.
struct QuadVertex {
    Vector3 position;
    Vector2 uv;
    Color32 color{255, 255, 255, 255};
    float custom = 0;  ///< the second texture coordinate, for shaders that read a value of their own there
};

/// Triangles with one value of each kind for every vertex.
///
/// Set the positions first: their number is the mesh's vertex count. A list of another length, and
/// triangles that name missing vertices, are kept but not drawn. Fronts go round clockwise.
class Mesh : public Object {
    ENGINE_TYPE(Mesh);

public:
    Mesh* Copy() const;

    int VertexCount() const { return vertexCount_; }
    const std::vector<Vector3>& Vertices() const { return lists_.vertices; }
    const std::vector<Vector3>& Normals() const { return lists_.normals; }
    const std::vector<Vector4>& Tangents() const { return lists_.tangents; }
    const std::vector<Color>& Colors() const { return lists_.colors; }
    const std::vector<int>& Triangles() const { return lists_.triangles; }
    const std::vector<BoneWeight>& BoneWeights() const { return lists_.boneWeights; }
    const std::vector<Matrix4x4>& BindPoses() const { return lists_.bindPoses; }
    /// Channels 0 to 3. Those set with four floats give their first two.
    std::vector<Vector2> UV(int channel = 0) const;
    std::vector<Vector4> UV4(int channel) const;

    void SetVertices(std::span<const Vector3> vertices);
    void SetNormals(std::span<const Vector3> normals);
    void SetTangents(std::span<const Vector4> tangents);
    void SetColors(std::span<const Color> colors);
    void SetUV(int channel, std::span<const Vector2> uv);
    void SetUV(int channel, std::span<const Vector4> uv);
    /// Other values for some vertices, from that one on. Does nothing where the mesh has fewer.
    void WriteVertices(std::size_t first, std::span<const Vector3> vertices);
    void WriteColors(std::size_t first, std::span<const Color> colors);
    void WriteUV(std::size_t first, std::span<const Vector2> uv);  ///< of channel 0
    /// Three for each triangle. Works the bounds out anew.
    void SetTriangles(std::span<const int> triangles);
    void SetBoneWeights(std::span<const BoneWeight> weights);
    void SetBindPoses(std::span<const Matrix4x4> poses);

    Bounds bounds;
    void RecalculateBounds();
    void RecalculateNormals();

    void Clear();
    /// Hands the mesh to the graphics memory at its next use and, with `dropCopy`, frees the client's copy: all
    /// lists then read as empty, and can't be set before Clear. Meshes with bones keep theirs.
    void Upload(bool dropCopy);
    /// Tells that the mesh will change every few frames. What stays the same of it isn't handed over again then.
    void MarkDynamic() {
        if (!std::exchange(dynamic_, true)) changed_ = kAll;
    }

private:
    friend class Gpu;
    struct UvSet {
        int size = 2;  ///< floats for each vertex
        std::vector<float> values;
    };
    struct Lists {
        std::vector<Vector3> vertices, normals;
        std::vector<Vector4> tangents;
        std::vector<Color> colors;
        UvSet uv[4];
        std::vector<int> triangles;
        std::vector<BoneWeight> boneWeights;
        std::vector<Matrix4x4> bindPoses;
    };
    /// By the numbers that programs know them by; the four of texture coordinates follow one another.
    enum List { kVertices, kNormals, kTangents, kColors, kUV, kListCount = 8, kOthers = kListCount };
    static constexpr unsigned kAll = ~0u;  ///< a bit for each
    template <class T>
    void Set(List which, std::vector<T>& list, std::span<const T> values);
    template <class T>
    void Write(List which, std::vector<T>& list, std::size_t first, std::span<const T> values);
    void SetUV(int channel, std::span<const float> values, int size);
    /// Binds the mesh for drawing. The number of its triangles' corners; 0 where there is nothing to draw.
    int Bind();
    void Build();
    void LoadLists(unsigned changed);
    /// False where triangles name vertices that aren't there.
    bool LoadTriangles();

    /// What the graphics memory holds. Copies of a mesh without lists share it.
    struct Buffers;
    std::shared_ptr<Buffers> buffers_;
    Lists lists_;
    int vertexCount_ = 0;
    unsigned changed_ = kAll;
    bool dropCopy_ = false, dropped_ = false, dynamic_ = false;
    bool hasTriangles_ = false;  ///< the buffers have those of lists_
    int highestIndex_ = -1;      ///< of them; -1 with a negative one among them
};

}  // namespace engine
