#pragma once

#include "resource/stored/TokenStreamLoader.h"

namespace engine {
class Mesh;
}

namespace resource {

/// Reads one mesh and makes it.
///
/// Any thread may run the steps; BuildMesh and Destroy belong to the main one.
class MeshLoader : public TokenStreamLoader {
    ENGINE_TYPE(MeshLoader);

public:
    /// Values between two looks at the clock.
    static constexpr int UnitsPerStep = 1000;

    MeshLoader(std::string name, std::shared_ptr<core::QelmarStream> stream, bool parseAtOnce)
        : TokenStreamLoader(std::move(name), std::move(stream)), parseAtOnce_(parseAtOnce) {}

    /// Once, when everything was read. What was read goes into the mesh.
    void BuildMesh();
    /// None before BuildMesh. All users share it.
    engine::Handle<engine::Mesh> GetMesh() const { return mesh_; }
    /// Ends the mesh too.
    void Destroy() override;

    /// Stores two bones for each vertex, three channels of texture coordinates and no tangents. Throws
    /// engine::ArgumentError for more than 65,536 vertices. `isReadable` keeps the client's copy of the mesh.
    static void Write(core::QelmarStream& stream, const engine::Mesh& mesh, bool isReadable = false);

protected:
    int EndToken() const override;
    bool ParseAtOnce() const override { return parseAtOnce_; }
    int ReadToken() override { return pendingToken_ != 0 ? pendingToken_ : TokenStreamLoader::ReadToken(); }
    void HandleToken(int token) override;
    void OnFinished() override;

private:
    bool ReadVertices();
    bool ReadTriangles();
    bool ReadBindPoses();
    engine::BoneWeight ReadBoneWeight();
    /// Appends until the list is complete. False when the share of this call is used up.
    template <class T, class Read>
    bool Fill(std::vector<T>& list, Read read, int units = 1);

    /// As they are stored.
    struct Flags {
        bool notReadable = true, normals = false, uv0 = false, uv1 = false, uv2 = false, boneWeights = false,
             colors = false;
    };

    const bool parseAtOnce_;
    int pendingToken_ = 0;  ///< of the list that isn't complete
    int count_ = 0;         ///< of its elements
    int stepUnits_ = 0;     ///< since the last pause, whatever the list

    Flags has_;
    engine::Bounds bounds_;
    std::string meshName_;
    std::vector<engine::Vector3> positions_, normals_;
    std::vector<engine::Vector2> uv_[3];
    std::vector<engine::Color> colors_;
    std::vector<engine::BoneWeight> boneWeights_;
    std::vector<engine::Matrix4x4> bindPoses_;
    std::vector<int> triangles_;
    engine::Handle<engine::Mesh> mesh_;
};

}  // namespace resource
