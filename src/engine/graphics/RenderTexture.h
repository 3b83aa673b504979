#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

/// Formats that ask for more than eight bits a channel get eight.
enum class RenderTextureFormat { Default, DefaultHdr, Depth, HalfFloat };

/// A picture that cameras and blits draw into.
///
/// Its memory exists from the first use, or Create, to Release. Size and depth may change in between. One of
/// the format Depth holds nothing else: cameras draw against it, and shaders read it, with the point filter only.
class RenderTexture : public Texture {
    ENGINE_TYPE(RenderTexture);

public:
    RenderTexture() : RenderTexture(256, 256) {}
    /// Any `depthBits` above 0 gives 24 bits of depth and 8 of stencil.
    RenderTexture(int width, int height, int depthBits = 0, RenderTextureFormat format = RenderTextureFormat::Default);
    ~RenderTexture() override;

    int DepthBits() const { return depthBits_; }
    RenderTextureFormat Format() const { return format_; }
    static bool IsFormatSupported(RenderTextureFormat format);

    /// False where nothing can be drawn.
    bool Create();
    bool IsCreated() const;
    void Release();
    /// Releases it first.
    void Resize(int width, int height, int depthBits);

    /// Whoever draws against the depth of this one means that of `other`, of the same size. Null takes it back.
    void BorrowDepth(Handle<RenderTexture> other) { lender_ = other; }

    /// From a pool. Give it back with ReleaseTemporary; what stays unused for some frames is destroyed.
    static RenderTexture* GetTemporary(int width, int height, int depthBits = 0,
                                       RenderTextureFormat format = RenderTextureFormat::Default);
    static void ReleaseTemporary(RenderTexture* texture);
    /// Called once a frame. With `all` it doesn't wait.
    static void TrimPool(bool all = false);

    /// Where Graphics::DrawNow draws and ReadPixels reads; null for the window.
    static RenderTexture* Active();
    static void SetActive(RenderTexture* texture);

private:
    friend class Gpu;
    unsigned Ready() override;

    int depthBits_;
    RenderTextureFormat format_;
    unsigned color_ = 0, depth_ = 0, frame_ = 0;
    bool lendsDepth_ = false;  ///< the frame draws against the depth of another texture
    Handle<RenderTexture> lender_;
    int context_ = 0;
    int idleFrames_ = 0;
    bool isFree_ = false;  ///< waits in the pool
};

}  // namespace engine
