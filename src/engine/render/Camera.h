#pragma once

#include <array>
#include <vector>

#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Shader.h"
#include "engine/maths/Geometry.h"
#include "engine/scene/Component.h"

namespace engine {

class DrawList;

enum class ClearFlags {
    Skybox = 1,  ///< of RenderSettings; the background colour where there is none
    SolidColor = 2,
    Depth = 3,
    Nothing = 4
};

/// Draws the scene into the window or a texture: every frame by ascending depth while it is enabled, and
/// whenever Render is called.
///
/// Screen points count pixels of its target from the lower left; z is the distance in front of it.
class Camera : public Component {
    ENGINE_TYPE(Camera);

public:
    float depth = 0;
    int cullingMask = -1;
    ClearFlags clearFlags = ClearFlags::Skybox;
    Color background{0.19f, 0.3f, 0.47f, 0};

    bool orthographic = false;
    float orthographicSize = 5;  ///< half the height of what it shows
    float fieldOfView = 60;      ///< degrees from the lower to the upper edge
    float nearClipPlane = 0.3f, farClipPlane = 1000;
    /// How far away the things of each layer are left out. 0, or no number, means the far plane.
    std::vector<float> layerCullDistances;
    /// The part of the target that it draws to, from 0 to 1.
    Rect rect{0, 0, 1, 1};
    /// Whether things fade in the fog of RenderSettings. They never do for an orthographic camera, such as that of the
    /// interface.
    bool seesFog = true;

    // Kept for files and scripts; they change nothing that is drawn.
    bool allowHDR = true, allowMSAA = true, useOcclusionCulling = true;
    int cameraType = 1, depthTextureMode = 0, eventMask = -1, renderingPath = -1, targetDisplay = 0;
    int transparencySortMode = 0;

    /// The enabled camera with the tag "MainCamera"; of several the oldest. Null where there is none.
    static Camera* Main();
    /// All that are active and enabled, in the order in which they draw.
    static std::vector<Camera*> All();
    /// The same, in a list that is there already.
    static void FindAll(std::vector<Camera*>& cameras);
    /// The one that draws right now; null outside Render.
    static Camera* Current();

    /// Null draws to the window.
    RenderTexture* TargetTexture() const { return target_.Get(); }
    void SetTargetTexture(Handle<RenderTexture> texture);
    /// Buffers of its own: colour into one texture, depth against that of another. Whoever sets them shows them
    /// in OnPostRender; image steps come after that and end in the window.
    void SetTargetBuffers(Handle<RenderTexture> color, Handle<RenderTexture> depth);

    /// In pixels of the target. Setting it sets `rect`.
    Rect PixelRect() const;
    void SetPixelRect(Rect pixels);
    int PixelWidth() const;
    int PixelHeight() const;
    /// Width by height of what it draws to, unless it was set.
    float Aspect() const;
    void SetAspect(float aspect) { aspect_ = aspect; }

    /// Camera space has x right, y up and looks along -z, the one place where z changes its sign.
    Matrix4x4 WorldToCameraMatrix() const;
    Matrix4x4 CameraToWorldMatrix() const;
    /// Follows the fields above unless it was set.
    Matrix4x4 ProjectionMatrix() const;
    void SetProjectionMatrix(const Matrix4x4& projection);
    void ResetProjectionMatrix() { hasProjection_ = false; }

    Vector3 WorldToViewportPoint(Vector3 point) const;
    Vector3 ViewportToWorldPoint(Vector3 point) const;
    Vector3 WorldToScreenPoint(Vector3 point) const;
    Vector3 ScreenToWorldPoint(Vector3 point) const;
    Vector3 ScreenToViewportPoint(Vector3 point) const;
    Vector3 ViewportToScreenPoint(Vector3 point) const;
    /// From the near plane through the point.
    Ray ViewportPointToRay(Vector3 point) const;
    Ray ScreenPointToRay(Vector3 point) const;
    /// The six sides of what it shows, with normals to the inside: left, right, lower, upper, near, far.
    std::array<Plane, 6> FrustumPlanes() const;

    /// Draws now, also while disabled and from within another camera's steps.
    void Render();
    /// Draws into the texture what it would show, image steps included. Its own target stays as it was.
    void RenderTo(RenderTexture& texture);
    /// Everything is drawn with this shader, until none is set. With the tag "RenderType" that is everything
    /// whose own shader is of the same type, and the rest is left out.
    void SetReplacementShader(Handle<Shader> shader, std::string_view tag = "");
    /// All settings, and the place of its node.
    void CopyFrom(const Camera& other);

    void OnEnable() override;
    void OnDisable() override;

private:
    /// The ends of what lies behind a viewport point, in camera space.
    void Unproject(Vector3 point, Vector3& nearest, Vector3& farthest) const;
    void Collect(DrawList& list);
    void AddLines(DrawList& list) const;
    void DrawSky() const;
    void Draw(RenderTexture* target, RenderTexture* depthFrom, Rect pixels);
    struct Images;
    void Finish(Images& images);
    void TellRendered(RenderTexture* scene);

    Handle<RenderTexture> target_, targetDepth_;
    Handle<Shader> replacement_;
    bool replacesType_ = false;  ///< only what is of the replacement's type
    float aspect_ = 0;
    bool hasProjection_ = false;
    Matrix4x4 projection_;
};

/// Derive a component from this too, and it hears of what the camera on its node does.
class CameraListener {
public:
    virtual ~CameraListener() = default;
    /// Targets and masks may still change.
    virtual void OnPreCull() {}
    /// The scene is drawn, and lies in the active target; image steps follow.
    virtual void OnPostRender() {}
};

/// Derive a component from this too, and while it is enabled it gets the finished picture of the camera
/// on its node. It must write the destination; null means the window.
///
/// Shaders read the scene's depth from "_CameraDepthTexture" meanwhile, and `Away(depth)` makes a distance of
/// it. A camera that draws against the source's depth meets the scene.
class ImageEffect {
public:
    virtual ~ImageEffect() = default;
    virtual void OnRenderImage(RenderTexture* source, RenderTexture* destination) = 0;
    /// The camera passes over what is off, at no cost.
    virtual bool IsOn() const { return true; }
};

}  // namespace engine
