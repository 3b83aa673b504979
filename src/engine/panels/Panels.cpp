/*
 * Runs Dear ImGui inside the engine's frame and draws its output with the engine's own quads. The
 * first panel to be added registers one step, which feeds input to ImGui, lets the panels describe
 * themselves, then turns the finished lists into quads on the screen. The ImGui context, the
 * letters' texture and the material are made at first need and kept. Buttons and labels need an
 * open ImGui frame, so they belong inside a panel's call, while the pointer test works between
 * frames from what the last one left.
 */
#include "engine/panels/Panels.h"

#include <algorithm>
#include <string>
#include <vector>

#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

#include "engine/graphics/Texture.h"
#include "engine/host/Application.h"
#include "engine/host/Input.h"
#include "engine/host/Screen.h"
#include "engine/objects/Listeners.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "engine/text/Font.h"

namespace engine {
namespace {

constexpr float kTextSize = 16;

Listeners<>& GetPanels() {
    static Listeners<>& panels = *new Listeners<>;
    return panels;
}

constexpr struct {
    int name;  // the type of its names differs from version to version
    int key;
} kKeys[] = {{ImGuiKey_Tab, Key::Tab},
             {ImGuiKey_LeftArrow, Key::Left},
             {ImGuiKey_RightArrow, Key::Right},
             {ImGuiKey_UpArrow, Key::Up},
             {ImGuiKey_DownArrow, Key::Down},
             {ImGuiKey_PageUp, Key::PageUp},
             {ImGuiKey_PageDown, Key::PageDown},
             {ImGuiKey_Home, Key::Home},
             {ImGuiKey_End, Key::End},
             {ImGuiKey_Delete, Key::Delete},
             {ImGuiKey_Backspace, Key::Backspace},
             {ImGuiKey_Enter, Key::Return},
             {ImGuiKey_Escape, Key::Escape},
             {ImGuiKey_A, Key::A},
             {ImGuiKey_C, Key::A + 2},
             {ImGuiKey_V, Key::A + 21},
             {ImGuiKey_X, Key::A + 23},
             {ImGuiKey_Z, Key::A + 25}};

void LoadFonts(ImFontAtlas& fonts) {
    ImFontConfig more;
    // Merging needs a font that was added before, which is why the default one steps in where no
    // Latin file loads.
    more.MergeMode = true;
    const std::string latin = Font::FallbackFile(U'A').string(), chinese = Font::FallbackFile(U'中').string();
    ImFontGlyphRangesBuilder letters;
    letters.AddRanges(fonts.GetGlyphRangesChineseSimplifiedCommon());
    letters.AddText("屏蔽");  // the client's panels have them, however rare they are
    ImVector<ImWchar> ranges;
    letters.BuildRanges(&ranges);
    if (latin.empty() || !fonts.AddFontFromFileTTF(latin.c_str(), kTextSize)) fonts.AddFontDefault();
    if (!chinese.empty() && chinese != latin) fonts.AddFontFromFileTTF(chinese.c_str(), kTextSize, &more, ranges.Data);
    // The atlas keeps only a pointer to the ranges, so they must live until it is built here.
    fonts.Build();
}

void Prepare() {
    if (ImGui::GetCurrentContext()) return;
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    // KeyMap tells ImGui where in KeysDown to look. The engine's own key numbers serve as places
    // there, and ReadInput must write to the same ones.
    for (const auto& [name, key] : kKeys) io.KeyMap[name] = key;
    io.SetClipboardTextFn = [](void*, const char* text) { Application::SetClipboard(text); };
    io.GetClipboardTextFn = [](void*) {
        // ImGui takes a bare pointer, so the text has to outlive the call. The next paste
        // overwrites it.
        static std::string& copy = *new std::string;
        copy = Application::Clipboard();
        return copy.c_str();
    };
    LoadFonts(*io.Fonts);
}

/// Of the one finger that the panels hear, or of the mouse.
Vector2 PointerPlace() {
    const std::vector<Touch>& touches = Input::Touches();
    return touches.empty() ? Input::MousePosition() : touches[0].position;
}
// Input counts rows from the bottom, ImGui from the top: at a height of 720, row 0 becomes 719 and
// row 719 becomes 0.
ImVec2 FromUpperLeft(Vector2 place) {
    return {place.x, static_cast<float>(Screen::Height()) - 1 - place.y};
}

void ReadInput(ImGuiIO& io) {
    io.DisplaySize = {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // ImGui demands a step above zero.
    io.DeltaTime = std::max(Time::UnscaledDeltaTime(), 0.0001f);
    const std::vector<Touch>& touches = Input::Touches();
    io.MousePos = FromUpperLeft(PointerPlace());
    // A touch that has ended counts as let go but still gives MousePos its place, so the release
    // lands where the finger was lifted.
    io.MouseDown[0] =
        !touches.empty() && touches[0].phase != TouchPhase::Ended && touches[0].phase != TouchPhase::Cancelled;
    io.MouseDown[1] = Input::KeyHeld(Key::Mouse0 + 1);
    io.MouseWheel = Input::Axis("Mouse ScrollWheel") * 10;
    for (const auto& [name, key] : kKeys) io.KeysDown[key] = Input::KeyHeld(key);
    io.KeyCtrl = Input::KeyHeld(Key::LeftControl) || Input::KeyHeld(Key::RightControl);
    io.KeyShift = Input::KeyHeld(Key::LeftShift) || Input::KeyHeld(Key::RightShift);
    std::string typed = Input::TypedText();
    // Backspace and Enter already arrive through KeysDown.
    std::erase_if(typed, [](char c) { return c == '\b' || c == '\n'; });
    io.AddInputCharactersUTF8(typed.c_str());
}

/// The letters' own texture. Panels may show any other by its address.
Texture* FontTexture(ImFontAtlas& fonts) {
    static Handle<Texture2D> s_texture;
    if (!s_texture) {
        unsigned char* alphas = nullptr;
        int width = 0, height = 0;
        fonts.GetTexDataAsAlpha8(&alphas, &width, &height);
        s_texture = Create<Texture2D>(width, height, TextureFormat::Alpha8);
        // Our rows go upwards, theirs down: the picture is kept as it is, since its corners are given likewise.
        s_texture->LoadRawData({alphas, static_cast<std::size_t>(width) * static_cast<std::size_t>(height)});
        s_texture->Apply();
    }
    return s_texture.Get();
}

Color32 ToColor(ImU32 color) {
    const auto part = [color](int shift) { return static_cast<std::uint8_t>(color >> shift); };
    return {part(IM_COL32_R_SHIFT), part(IM_COL32_G_SHIFT), part(IM_COL32_B_SHIFT), part(IM_COL32_A_SHIFT)};
}

void Draw(const ImDrawData& data, ImFontAtlas& fonts) {
    static Handle<Material> s_material;
    if (!s_material) s_material = Create<Material>(Shader::Find("Hidden/Unlit/Transparent Colored 1"));
    const Vector2 screen{data.DisplaySize.x, data.DisplaySize.y};
    std::vector<QuadVertex> corners;
    for (int i = 0; i < data.CmdListsCount; ++i) {
        const ImDrawList* list = data.CmdLists[i];
        for (const ImDrawCmd& command : list->CmdBuffer) {
            if (command.UserCallback) continue;
            corners.clear();
            const ImDrawVert* vertices = list->VtxBuffer.Data + command.VtxOffset;
            const ImDrawIdx* index = list->IdxBuffer.Data + command.IdxOffset;
            // Indices 4 5 6, 4 6 7 give the quad 4 5 6 7 and move on by six. A lone 4 5 6 gives 4
            // 5 6 6 and moves on by three.
            for (const ImDrawIdx* end = index + command.ElemCount; index < end; index += 3) {
                // Letters and bars are two triangles with a side in common. One alone is a quad with a corner twice.
                const bool isQuad = end - index >= 6 && index[3] == index[0] && index[4] == index[2];
                for (ImDrawIdx corner : {index[0], index[1], index[2], index[isQuad ? 5 : 2]}) {
                    const ImDrawVert& from = vertices[corner];
                    corners.push_back({{from.pos.x / screen.x, 1 - from.pos.y / screen.y, 0},
                                       {from.uv.x, from.uv.y},
                                       ToColor(from.col)});
                }
                if (isQuad) index += 3;
            }
            const ImVec4& clip = command.ClipRect;  // left, upper, right, lower
            Vector2 half{(clip.z - clip.x) / screen.x / 2, (clip.w - clip.y) / screen.y / 2};
            Vector2 center{clip.x / screen.x + half.x, 1 - clip.y / screen.y - half.y};
            // Nothing would show, and the next line divides by both halves.
            if (half.x <= 0 || half.y <= 0) continue;
            // Offset and scale that take the rectangle to -1 to 1: on a screen 1000 wide, a clip
            // from 200 to 600 has half 0.2 and center 0.4, so x * 5 - 2 gives -1 at 0.2 and 1 at
            // 0.6.
            s_material->SetVector("_ClipRange0", {-center.x / half.x, -center.y / half.y, 1 / half.x, 1 / half.y});
            s_material->SetVector("_ClipArgs0", {1e5f, 1e5f, 0, 1});
            s_material->SetMainTexture(command.TextureId ? static_cast<Texture*>(command.TextureId)
                                                         : FontTexture(fonts));
            Graphics::DrawNow(corners, *s_material);
        }
    }
}

void ShowAll() {
    if (GetPanels().IsEmpty()) return;
    Prepare();
    ImGuiIO& io = ImGui::GetIO();
    ReadInput(io);
    ImGui::NewFrame();
    GetPanels().Tell("a panel");
    ImGui::ErrorCheckEndFrameRecover(nullptr);  // a panel that threw may have left something open
    ImGui::Render();
    // Panels go to the screen itself, and the target that was active is put back for whatever
    // draws next.
    Handle<RenderTexture> active = RenderTexture::Active();
    RenderTexture::SetActive(nullptr);
    Draw(*ImGui::GetDrawData(), *io.Fonts);
    RenderTexture::SetActive(active.Get());
}

}  // namespace

namespace Panels {

int Add(Delegate<void()> panel) {
    // A static is initialized once, so the first call registers the step and later ones merely add
    // to the listeners.
    [[maybe_unused]] static const int s_step = Frame::AddStep(Phase::Cameras, &ShowAll, 2000);
    return GetPanels().Add(std::move(panel));
}
void Remove(int id) {
    GetPanels().Remove(id);
}

// The place is part of the window's name: what follows ## is hidden but counts for its identity.
// Two buttons with one caption thus stay apart, and one that moves between press and release is
// new to ImGui and reports nothing.
bool Button(std::string_view caption, Rect place) {
    // A window for each, so that what lies beside it is free.
    const std::string text(caption), window = text + "##" + std::to_string(place.x) + " " + std::to_string(place.y);
    ImGui::SetNextWindowPos({place.x, place.y});
    ImGui::SetNextWindowSize({place.width, place.height});
    // Without these two the window would pad the button and keep to the style's minimum size. Both
    // are popped together after End.
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::PushStyleVar(ImGuiStyleVar_WindowMinSize, {1, 1});
    ImGui::Begin(window.c_str(), nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove |
                     ImGuiWindowFlags_NoSavedSettings);
    const float room = place.width - 2 * ImGui::GetStyle().FramePadding.x, width = ImGui::CalcTextSize(text.c_str()).x;
    // A caption that is too wide shrinks to fit: 184 pixels of text in a room of 92 are drawn at
    // half size.
    if (width > room) ImGui::SetWindowFontScale(room / width);
    const bool isPressed = ImGui::Button(text.c_str(), {place.width, place.height});
    ImGui::End();
    ImGui::PopStyleVar(2);
    return isPressed;
}

void Label(std::string_view text, Vector2 place, Color color) {
    // Lies above the windows and belongs to none, so HavePointer doesn't count it. The end is
    // passed because a view need not end in a zero.
    ImGui::GetForegroundDrawList()->AddText({place.x, place.y},
                                            ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a}),
                                            text.data(), text.data() + text.size());
}

bool HavePointer(Vector2 place) {
    const ImGuiContext* imgui = ImGui::GetCurrentContext();
    // Without panels no ImGui frame runs, and its windows would be those of the last one.
    if (GetPanels().IsEmpty() || !imgui) return false;
    // What it wants was settled in the last frame. While nothing is held or open, that is about where the last finger
    // was, and the next one comes down where nothing has pointed before.
    const bool isHeld = ImGui::IsAnyMouseDown() || !imgui->OpenPopupStack.empty();
    // A drag that began on a panel stays with it beyond its edges. This holds for the one pointer
    // that ImGui hears; a second finger is judged by the windows below.
    if (imgui->IO.WantCaptureMouse && isHeld && place == PointerPlace()) return true;
    return std::ranges::any_of(imgui->Windows, [point = FromUpperLeft(place)](const ImGuiWindow* window) {
        return window->Active && !(window->Flags & ImGuiWindowFlags_NoMouseInputs) &&
               window->OuterRectClipped.Contains(point);
    });
}

}  // namespace Panels
}  // namespace engine
