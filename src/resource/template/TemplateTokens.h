#pragma once

/// The numbers that introduce the records of stored templates, for their loaders and their writer.
namespace resource::template_token {

/// What the writer writes. Older ones are read too.
inline constexpr int kFormatVersion = 6;
inline constexpr int kVersion = 16;

enum Top {
    kBones = 401,
    kNodeReferences = 403,
    kNodes = 404,
    kComponents = 405,
    kBoneReferences = 406,
    kMeshSection = 407,
    kEnd = 499,
    kUnusedFlag = 549
};

/// Between kMeshSection and kMeshSectionEnd. Materials, templates and textures are there in self-contained
/// templates only.
enum MeshSection {
    kMeshes = 408,
    kMaterials = 409,
    kMeshSectionEnd = 410,
    kTemplates = 411,
    kMergedEffect = 412,
    kTextures = 413
};

/// Others belong to the constructors.
enum ComponentToken {
    kRenderer = 501,
    kAnimation = 512,
    kMergedAnimation = 514,
    kBehaviours = 520,
    kPolygonCollider = 563,
    kBoxCollider = 564,
    kEndOfNode = 599
};

enum Renderer {
    kMesh = 201,
    kMaterial = 504,
    kSkin = 505,
    kUnusedVectors = 506,
    kNothing = 507,
    kLocalBounds = 508,
    kEndOfRenderer = 510
};

/// Behind kMesh.
enum MeshSource { kOwnMesh = 202, kCube = 203, kSphere = 204, kCylinder = 206, kPlane = 207, kQuad = 208 };

}  // namespace resource::template_token
