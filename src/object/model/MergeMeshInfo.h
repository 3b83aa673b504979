#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Node.h"

namespace engine {
class Renderer;
}

namespace object {

/// Where a mesh goes among those that become one.
struct MergePlace {
    int index = 0;       ///< of the piece; every vertex carries it
    int vertexBase = 0;  ///< vertices of all pieces before it
};

/// One piece of scenery, ready to become a part of a larger mesh: its vertices where they stand in the world, and
/// what its material says. The merged material keeps such values for each piece.
///
/// A node without a mesh is logged and gives an empty piece. Main thread only.
class MergeMeshInfo {
public:
    MergeMeshInfo(engine::Node& node, MergePlace place, bool isSkinned, bool readsLightmap);

    /// These read the material. What it doesn't have stays as it is.
    void ReadMaterialColor();
    void ReadLightingParams();
    void ReadMainTexture() { mainTexture = FindTexture("_MainTex"); }
    void ReadSecondTexture() { secondTexture = FindTexture("_Texture2"); }
    engine::Vector4 GetMaterialVector(engine::PropertyId name) const;
    float GetMaterialFloat(engine::PropertyId name) const;
    /// Of a skinned piece.
    void ReadBoneNames();

    std::string name;
    MergePlace place;
    bool isSkinned;
    engine::Handle<engine::Renderer> renderer;
    engine::Handle<engine::Mesh> mesh;
    engine::Handle<engine::Transform> transform;

    /// Skinned pieces have them as their mesh does, the others in the world, with triangles that count from the base.
    std::vector<engine::Vector3> vertices, normals;
    std::vector<engine::Vector2> uv, lightmapUV, mergeIndexUV;
    std::vector<engine::Color> colors;
    std::vector<int> triangles;
    std::vector<std::string> boneNames;
    std::vector<engine::BoneWeight> boneWeights;
    std::vector<engine::Matrix4x4> bindPoses;
    int VertexCount() const { return static_cast<int>(vertices.size()); }

    engine::Vector4 lightmapScaleOffset;
    int lightmapIndex = 0;
    engine::Color materialColor;
    /// None for anything that isn't a flat picture, such as a render texture.
    engine::Handle<engine::Texture> mainTexture, secondTexture;
    engine::Vector4 lightingColor, shadowColor, rotX;
    float shadowColorIntensity = 0, ambientColorIntensity = 0;

protected:
    MergeMeshInfo(engine::Node& node, MergePlace place);
    /// Without one, an error goes into the log.
    bool HasMesh() const;
    engine::Material* FindMaterial() const;
    engine::Handle<engine::Texture> FindTexture(engine::PropertyId name) const;
    /// In the world, once for each vertex.
    std::vector<engine::Vector3> WorldVertices() const;
    void FillTriangles();
    void FillMergeIndex();

private:
    void CollectGeometry();
};

/// The same for a part of an effect, whose material moves its textures.
class EffectMergeMeshInfo : public MergeMeshInfo {
public:
    struct Options {
        bool bakesToWorld = false;    ///< else the vertices stay as the mesh has them
        bool resetsRotation = false;  ///< the node is turned back first, and stays so
    };
    EffectMergeMeshInfo(engine::Node& node, MergePlace place, Options options);

    bool HaveTextureTwo() const { return hasSecondTexture_; }
    void ReadWorldPosition() { worldPosition = transform->Position(); }

    engine::Vector3 localPosition, localEulerAngles, localScale, worldPosition;
    engine::Quaternion localRotation;
    engine::Matrix4x4 localMatrix;
    engine::Vector4 mainTextureST, secondTextureST;
    engine::Color tint;
    engine::Vector3 scroll;
    float multiplier = 2;
    int renderQueue = 3000;
    bool visible = true;

private:
    void ReadMaterial();

    bool hasSecondTexture_ = false;
};

}  // namespace object
