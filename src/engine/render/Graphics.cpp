/*
 * Draws the cameras and ends the frame through two steps that Start adds to it, and offers drawing
 * outside of renderers. DrawNow, Fill and Blit work at once and set up their target through Cover.
 * DrawMesh, DrawQuads and DrawLine only store submissions, which DrawCameras throws away after the
 * cameras have rendered. ReadPixels copies from the active target into a texture, and Capture
 * builds on it by making the window active for a while.
 */
#include "engine/render/Graphics.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/render/Camera.h"
#include "engine/render/PrivateCopies.h"
#include "engine/render/Submissions.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "engine/scene/Transform.h"
#include "engine/window/Window.h"

namespace engine {

std::optional<Submissions::Area> Submissions::area;
Handle<RenderTexture> Submissions::window;

std::vector<Submissions::Thing>& Submissions::Things() {
    // Never deleted, so it stays usable while other statics are destroyed at exit.
    static std::vector<Thing>& things = *new std::vector<Thing>;
    return things;
}

std::vector<Submissions::Line>& Submissions::Lines() {
    static std::vector<Line>& lines = *new std::vector<Line>;
    return lines;
}

namespace Graphics {
namespace {

// The ids of the two steps, 0 while they are not added; Start checks the first so as to add them
// just once.
int s_steps[2] = {};

Rect Whole(const RenderTexture* target) {
    if (target) return {0, 0, static_cast<float>(target->Width()), static_cast<float>(target->Height())};
    return {0, 0, static_cast<float>(Window::Width()), static_cast<float>(Window::Height())};
}

/// The target with its lower left corner at 0 and its upper right one at 1.
void Cover(RenderTexture* target) {
    const std::optional<Submissions::Area>& area = Submissions::area;
    // Compared before the next line may exchange the target for another.
    bool isPart = area && area->target.Get() == target;
    target = Submissions::Target(target);
    Gpu::SetTarget(target, nullptr, isPart ? area->pixels : Whole(target));
    Gpu::View view;
    view.worldToClip = Matrix4x4::Ortho(0, 1, 0, 1, -1, 1);
    if (const Camera* camera = Camera::Current()) view.position = camera->GetTransform().Position();
    // Wraps every hour, because a float loses its fine steps as it grows: 7325 seconds become 125.
    view.seconds = static_cast<float>(std::fmod(Time::Now(), 3600));
    Gpu::SetView(view);
}

/// Whether the first camera that draws to the window clears all of it.
bool CoversWindow(const std::vector<Camera*>& cameras) {
    // Cameras that draw to textures are passed over, and the first that draws to the window
    // decides. If none does, DrawCameras has to clear the window itself.
    for (const Camera* camera : cameras)
        if (!camera->TargetTexture())
            return camera->clearFlags <= ClearFlags::SolidColor && camera->rect == Rect{0, 0, 1, 1};
    return false;
}

void ForgetSubmissions() {
    Submissions::Things().clear();
    Submissions::Lines().clear();
}

void DrawCameras() {
    if (Gpu::IsReady()) {
        Gpu::GetCounts() = {};
        static std::vector<Camera*> cameras;
        Camera::FindAll(cameras);
        if (!CoversWindow(cameras)) {
            Gpu::SetTarget(nullptr, nullptr, Whole(nullptr));
            Gpu::Clear(&kBlack, true);
        }
        // Whether a camera is enabled is checked just before it renders, as the hooks of an
        // earlier one may have switched it off.
        for (Camera* camera : cameras)  // one that another's hooks destroy stays in memory until the frame's end
            if (camera->IsActiveAndEnabled()) camera->Render();
        Frame::CountDrawn(Gpu::GetCounts().drawCalls, Gpu::GetCounts().triangles);
    }
    // Stands outside the check, so that submissions don't pile up while the Gpu isn't ready.
    ForgetSubmissions();
}

void EndFrame() {
    Frame::IsShown() ? Window::Show() : ForgetSubmissions();
    RenderTexture::TrimPool();
    constexpr int kFramesBetweenSweeps = 600;
    if (Time::FrameCount() % kFramesBetweenSweeps == 0) PrivateCopies::Sweep();
}

}  // namespace

void Start() {
    if (s_steps[0]) return;
    s_steps[0] = Frame::AddStep(Phase::Cameras, &DrawCameras);
    s_steps[1] = Frame::AddStep(Phase::EndOfFrame, &EndFrame, 1000);
}

void Stop() {
    // The ids go back to 0, so that Start can add the steps again.
    for (int& step : s_steps) Frame::RemoveStep(std::exchange(step, 0));
}

void FreeUnused() {
    RenderTexture::TrimPool(true);
    PrivateCopies::Sweep();
}

std::size_t TextureMemory() {
    std::size_t bytes = 0;
    for (const Texture2D* texture : FindObjects<Texture2D>()) {
        const std::size_t size = Texture2D::RawSize(texture->Width(), texture->Height(), texture->Format());
        // The smaller levels add a quarter, a sixteenth and so on, about a third in all: 262144
        // bytes become 349525.
        bytes += texture->HasMipmaps() ? size + size / 3 : size;
    }
    // Render textures are reckoned at 4 bytes of colour a pixel and 4 more with depth, so 1024 by
    // 1024 with depth counts as 8 MiB.
    constexpr std::size_t kColor = 4, kDepth = 4;
    for (const RenderTexture* texture : FindObjects<RenderTexture>())
        if (texture->IsCreated())
            bytes += static_cast<std::size_t>(texture->Width()) * static_cast<std::size_t>(texture->Height()) *
                     (texture->DepthBits() > 0 ? kColor + kDepth : kColor);
    return bytes;
}

void DrawNow(std::span<const QuadVertex> quads, Material& material, int pass) {
    if (!Gpu::IsReady() || !material.GetShader()) return;
    const ShaderRecipe& recipe = material.GetShader()->Recipe();
    if (pass < 0 || pass >= static_cast<int>(recipe.passes.size())) return;
    Cover(RenderTexture::Active());
    Gpu::LoadQuads(quads);
    if (!Gpu::UsePass(recipe, recipe.passes[static_cast<std::size_t>(pass)], material, nullptr, nullptr)) return;
    Gpu::SetWorld({}, 0);
    Gpu::DrawQuads(0, quads.size() / 4);
}

void Fill(RenderTexture* target, Color color) {
    if (!Gpu::IsReady()) return;
    Cover(target);
    Gpu::Clear(&color, false);
}

void Blit(Texture* source, RenderTexture* target, Material* material, int pass) {
    if (!Gpu::IsReady()) return;
    static Handle<Material> copy;
    if (!material) {
        // Made at the first call without a material and kept for later ones; made anew if the
        // handle has become empty.
        if (!copy) copy = Create<Material>(Shader::Find("tessark/imageeffect/copy"));
        material = copy.Get();
    }
    // Cover's view runs from 0 to 1, so each corner's position is also its texture coordinate.
    constexpr QuadVertex kWhole[] = {
        {{0, 0, 0}, {0, 0}}, {{0, 1, 0}, {0, 1}}, {{1, 1, 0}, {1, 1}}, {{1, 0, 0}, {1, 0}}};
    const Shader* shader = material->GetShader();
    if (!shader) return;
    Cover(target);
    Gpu::LoadQuads(kWhole);
    const std::vector<ShaderPass>& passes = shader->Recipe().passes;
    for (int i = 0; i < static_cast<int>(passes.size()); ++i) {
        // A negative number runs every pass; one beyond the last runs none.
        if (pass >= 0 && i != pass) continue;
        if (!Gpu::UsePass(shader->Recipe(), passes[static_cast<std::size_t>(i)], *material, nullptr, source)) continue;
        Gpu::SetWorld({}, 0);
        Gpu::DrawQuads(0, 1);
    }
}

void DrawMesh(Handle<Mesh> mesh, const Matrix4x4& world, Handle<Material> material, Placement placement,
              const MaterialPropertyBlock* block) {
    if (!mesh || !material) return;
    // The block is copied, so the caller may change or drop its own right after.
    Submissions::Things().push_back(
        {placement, material, mesh, world, block ? *block : MaterialPropertyBlock(), nullptr, {}});
}

void DrawQuads(std::span<const QuadVertex> quads, Handle<Material> material, Handle<Texture> texture,
               Placement placement) {
    // Leaves out an unfinished last quad: 10 vertices become 8, and 3 become none.
    std::size_t whole = quads.size() / 4 * 4;
    if (whole == 0 || !material) return;
    Submissions::Things().push_back({placement,
                                     material,
                                     nullptr,
                                     {},
                                     {},
                                     texture,
                                     {quads.begin(), quads.begin() + static_cast<std::ptrdiff_t>(whole)}});
}

void DrawLine(Vector3 from, Vector3 to, Color color, Placement placement) {
    if (Gpu::IsReady()) Submissions::Lines().push_back({placement, from, to, Color32(color)});
}

void ReadPixels(Texture2D& into, Rect from, int x, int y) {
    RenderTexture* source = RenderTexture::Active();
    Rect whole = Whole(source);
    // Written so that a NaN gives the lower bound, since comparing with it is false.
    auto cut = [](float value, float low, float high) {
        return static_cast<int>(std::lround(value > low ? std::min(value, high) : low));
    };
    // Cuts the rectangle to the target: x from -10 to 40 becomes 0 to 40.
    int left = cut(from.x, 0, whole.width), right = cut(from.XMax(), 0, whole.width);
    int lower = cut(from.y, 0, whole.height), upper = cut(from.YMax(), 0, whole.height);
    if (!Gpu::IsReady() || left >= right || lower >= upper) return;
    // What lies left of the target and below it stays free in the texture.
    auto shift = [](int to, float first, int size) {
        return to + std::lround(std::min(std::max(-first, 0.0f), static_cast<float>(size)));
    };
    const long toX = shift(x, from.x, into.Width()), toY = shift(y, from.y, into.Height());
    // What would run past the texture's right or upper edge is cut off too.
    const long width = std::min<long>(right - left, into.Width() - toX),
               height = std::min<long>(upper - lower, into.Height() - toY);
    if (width <= 0 || height <= 0) return;
    std::vector<Color32> pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    Gpu::SetTarget(source, nullptr, whole);
    Gpu::Read(
        {static_cast<float>(left), static_cast<float>(lower), static_cast<float>(width), static_cast<float>(height)},
        pixels.data());
    into.SetPixels(static_cast<int>(toX), static_cast<int>(toY), static_cast<int>(width), static_cast<int>(height),
                   pixels);
}

Texture2D* Capture() {
    return Capture({0, 0, Whole(nullptr).width, Whole(nullptr).height});
}

Texture2D* Capture(Rect pixels) {
    Frame::NeedPicture();
    Texture2D* picture = Create<Texture2D>(static_cast<int>(std::lround(pixels.width)),
                                           static_cast<int>(std::lround(pixels.height)), TextureFormat::Rgb24);
    RenderTexture* active = RenderTexture::Active();
    // ReadPixels takes the active target, and null is the window; the former target is put back
    // right after.
    RenderTexture::SetActive(nullptr);
    ReadPixels(*picture, pixels);
    RenderTexture::SetActive(active);
    picture->Apply();
    return picture;
}

}  // namespace Graphics
}  // namespace engine
