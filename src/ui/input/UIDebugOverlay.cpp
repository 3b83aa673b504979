/*
 * Draws text over the screen from two sources: a description of the input, made anew at each
 * drawing while s_debugRaycast is set, and the lines kept in s_lines. Logging or switching the
 * description on creates the node that shows them. While enabled, that node has Show registered as
 * a panel.
 */
#include "ui/input/UIDebugOverlay.h"

#include "engine/panels/Panels.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Node.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"

namespace ui {
namespace {

// Limits the logged lines; the five of DescribeInput come on top.
constexpr std::size_t kMostLines = 21;
constexpr float kLineHeight = 18;

std::vector<std::string> DescribeInput() {
    // Indexed by the scheme's value, so the order must match ControlScheme.
    constexpr const char* kSchemes[] = {"eMouse", "eTouch", "eController"};
    std::string sources = "Active events: " + std::to_string(UICamera::CountInputSources());
    if (UICamera::disableController()) sources += ", disabled controller";
    if (UICamera::ignoreControllerInput) sources += ", ignore controller";
    if (UICamera::inputHasFocus()) sources += ", input focus";
    return {std::string("Scheme: ") + kSchemes[static_cast<int>(UICamera::currentScheme())],
            "Hover: " + UITools::GetHierarchyPath(UICamera::hoveredObject()),
            "Selection: " + UITools::GetHierarchyPath(UICamera::selectedObject()),
            "Controller: " + UITools::GetHierarchyPath(UICamera::controllerNavigationObject()), sources};
}

}  // namespace

ENGINE_DEFINE(UIDebugOverlay, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.UIDebugOverlay") {}

void UIDebugOverlay::CreateInstance() {
    // An empty handle makes a new node, so the overlay comes back after its node was destroyed.
    if (!s_instance) s_instance = engine::Create<engine::Node>("_UI Debug")->AddComponent<UIDebugOverlay>();
}

void UIDebugOverlay::SetDebugRaycast(bool show) {
    s_debugRaycast = show;
    if (show) CreateInstance();
}

void UIDebugOverlay::Log(std::string_view text) {
    // Drops the oldest line to make room for the new one.
    if (s_lines.size() >= kMostLines) s_lines.pop_front();
    s_lines.emplace_back(text);
    CreateInstance();
}

void UIDebugOverlay::Log(const engine::Value::List& values) {
    std::string line;
    for (const engine::Value& value : values) line += (line.empty() ? "" : ", ") + UITools::ToText(value);
    Log(line);
}

void UIDebugOverlay::LogLines(std::string_view text) {
    while (!text.empty()) {
        // Without a further line break, find gives npos and min turns it into the length of the
        // rest.
        const std::size_t end = std::min(text.find('\n'), text.size());
        Log(text.substr(0, end));
        // Skips the break too, but not past the end. "a\nb" logs "a" and "b", and a break at the
        // very end adds no empty line.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

void UIDebugOverlay::DrawBounds(const engine::Bounds& bounds) {
    const engine::Vector3 min = bounds.Min(), max = bounds.Max();
    const float z = bounds.center.z;
    const engine::Vector3 corners[] = {{min.x, min.y, z}, {max.x, min.y, z}, {max.x, max.y, z}, {min.x, max.y, z}};
    // The remainder joins the last corner to the first. The rectangle lies flat at the depth of
    // the centre.
    for (int i = 0; i < 4; ++i) engine::Graphics::DrawLine(corners[i], corners[(i + 1) % 4], {1, 0, 0, 1});
}

void UIDebugOverlay::OnEnable() {
    panel_ = engine::Panels::Add({this, &UIDebugOverlay::Show});
}

void UIDebugOverlay::OnDisable() {
    engine::Panels::Remove(panel_);
}

void UIDebugOverlay::Show() {
    std::vector<std::string> lines;
    if (s_debugRaycast) lines = DescribeInput();
    lines.insert(lines.end(), s_lines.begin(), s_lines.end());
    engine::Vector2 place{5, 5};
    for (const std::string& line : lines) {
        // The black copy is drawn first and the second one a pixel up and left over it, which
        // gives a shadow.
        engine::Panels::Label(line, place, engine::kBlack);
        engine::Panels::Label(line, place - engine::Vector2{1, 1});
        place.y += kLineHeight;
    }
}

}  // namespace ui
