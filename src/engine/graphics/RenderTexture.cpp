/*
 * Textures that can be drawn into, with a pool of temporary ones. The GL objects are made on
 * demand by Create, usually through Ready, and belong to the window context they were made in.
 * After a change of context IsCreated turns false, and the next Create makes new, blank objects.
 * The pool and the active texture are held by handles, which are tested before use.
 */
#include "engine/graphics/RenderTexture.h"

#include <algorithm>

#include <GLES3/gl3.h>

#include "engine/graphics/Gpu.h"
#include "engine/window/Window.h"

namespace engine {
namespace {
Handle<RenderTexture> s_active;
std::vector<Handle<RenderTexture>> s_pool;
}  // namespace

ENGINE_DEFINE(RenderTexture, Texture, "RenderTexture") {}

RenderTexture::RenderTexture(int width, int height, int depthBits, RenderTextureFormat format)
    : Texture(width, height), depthBits_(depthBits), format_(format) {
    wrapMode = WrapMode::Clamp;
    // GLES 3 counts a depth texture with linear filtering and no comparison as incomplete.
    if (format == RenderTextureFormat::Depth) filterMode = FilterMode::Point;
}

RenderTexture::~RenderTexture() {
    Release();
}

bool RenderTexture::IsFormatSupported(RenderTextureFormat format) {
    return format != RenderTextureFormat::HalfFloat;
}
bool RenderTexture::IsCreated() const {
    return frame_ && context_ == Window::Context();
}

bool RenderTexture::Create() {
    if (IsCreated()) return true;
    if (!Gpu::IsReady()) return false;
    context_ = Window::Context();
    // After a change of context this may still hold a number from the old one, which must not be
    // attached below.
    depth_ = 0;
    lendsDepth_ = false;
    bool onlyDepth = format_ == RenderTextureFormat::Depth;
    glGenTextures(1, &color_);
    glBindTexture(GL_TEXTURE_2D, color_);
    sampling_ = -1;
    if (onlyDepth)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH24_STENCIL8, width_, height_, 0, GL_DEPTH_STENCIL, GL_UNSIGNED_INT_24_8,
                     nullptr);
    else
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // Any depthBits above 0 gives the same buffer of 24 depth and 8 stencil bits.
    if (depthBits_ > 0 && !onlyDepth) {
        glGenRenderbuffers(1, &depth_);
        glBindRenderbuffer(GL_RENDERBUFFER, depth_);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
    }
    GLint bound = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &bound);
    glGenFramebuffers(1, &frame_);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame_);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, onlyDepth ? GL_DEPTH_STENCIL_ATTACHMENT : GL_COLOR_ATTACHMENT0,
                           GL_TEXTURE_2D, color_, 0);
    if (depth_) glFramebufferRenderbuffer(GL_DRAW_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
    // The scissor test would limit the clear to its rectangle. It stays off afterwards, and the
    // clear colour stays zero.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<GLuint>(bound));
    return true;
}

void RenderTexture::Release() {
    // Objects of an earlier context are only forgotten, since their numbers may now belong to
    // something else.
    if (IsCreated()) {
        glDeleteFramebuffers(1, &frame_);
        glDeleteTextures(1, &color_);
        if (depth_) glDeleteRenderbuffers(1, &depth_);
    }
    frame_ = color_ = depth_ = 0;
}

// The contents are lost even if the size stays the same; storage of the new size comes with the
// next Create.
void RenderTexture::Resize(int width, int height, int depthBits) {
    Release();
    width_ = std::max(width, 1);
    height_ = std::max(height, 1);
    depthBits_ = depthBits;
}

unsigned RenderTexture::Ready() {
    Create();
    return color_;
}

RenderTexture* RenderTexture::GetTemporary(int width, int height, int depthBits, RenderTextureFormat format) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    for (const Handle<RenderTexture>& handle : s_pool) {
        RenderTexture* texture = handle.Get();
        if (!texture || !texture->isFree_ || texture->width_ != width || texture->height_ != height) continue;
        // Depth is compared only as present or not, as Create makes no other distinction. A reused
        // texture still has its old contents.
        if ((texture->depthBits_ > 0) != (depthBits > 0) || texture->format_ != format) continue;
        texture->isFree_ = false;
        texture->filterMode = format == RenderTextureFormat::Depth ? FilterMode::Point : FilterMode::Bilinear;
        texture->wrapMode = WrapMode::Clamp;
        return texture;
    }
    // Qualified because the member Create hides the function that makes objects.
    RenderTexture* texture = engine::Create<RenderTexture>(width, height, depthBits, format);
    s_pool.emplace_back(texture);
    return texture;
}

void RenderTexture::ReleaseTemporary(RenderTexture* texture) {
    if (!texture) return;
    texture->isFree_ = true;
    texture->idleFrames_ = 0;
    texture->lender_ = nullptr;
}

// Each call counts as one idle frame, so a free texture goes on the 16th call after its release,
// or at once with `all`. Those still lent out stay.
void RenderTexture::TrimPool(bool all) {
    constexpr int kLongestIdle = 15;
    for (const Handle<RenderTexture>& texture : s_pool)
        if (texture && texture->isFree_ && (++texture->idleFrames_ > kLongestIdle || all)) DestroyImmediate(texture);
    std::erase_if(s_pool, [](const Handle<RenderTexture>& texture) { return !texture; });
}

RenderTexture* RenderTexture::Active() {
    return s_active.Get();
}
// Only remembers the texture; no framebuffer is bound here.
void RenderTexture::SetActive(RenderTexture* texture) {
    s_active = texture;
}

}  // namespace engine
