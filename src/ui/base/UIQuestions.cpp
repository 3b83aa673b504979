/*
 * Holds the answers for services that nobody provides, and the list of scroll views that have
 * entered. Each Nobody returns one static object that gives null, zero or a fixed choice.
 * PanelScroll's functions all work on the one shared list.
 */
#include "ui/base/UIQuestions.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace ui {
namespace {

// Made on first use, so it doesn't depend on the order in which sources are initialised.
std::vector<PanelScroll*>& Scrolls() {
    static std::vector<PanelScroll*> scrolls;
    return scrolls;
}

}  // namespace

UICameras& UICameras::Nobody() {
    static struct : UICameras {
        engine::Camera* FindForLayer(int) const override { return nullptr; }
        UICameraEventType EventType(const engine::Camera&) const override { return UICameraEventType::eUI_3D; }
        ControlScheme Scheme() const override { return ControlScheme::eMouse; }
        void Add(engine::Node&) override {}
    } nobody;
    return nobody;
}

PanelMaker& PanelMaker::Nobody() {
    static struct : PanelMaker {
        PanelBase* MakeAbove(engine::Transform&, int) override { return nullptr; }
    } nobody;
    return nobody;
}

ImageLocalizer& ImageLocalizer::Nobody() {
    static struct : ImageLocalizer {
        void SetTargetImage(UIWidget&) override {}
        void MarkImages(engine::Node&) override {}
    } nobody;
    return nobody;
}

FlowColors& FlowColors::Nobody() {
    static struct : FlowColors {
        std::array<int, 3> Find(const std::string&) const override { return {}; }
    } nobody;
    return nobody;
}

NodeSprings& NodeSprings::Nobody() {
    static struct : NodeSprings {
        // The strength is ignored, as nothing glides.
        void Begin(engine::Node& node, engine::Vector3 target, float) override {
            node.GetTransform().SetLocalPosition(target);
        }
        void Stop(engine::Node&) override {}
    } nobody;
    return nobody;
}

const std::vector<PanelScroll*>& PanelScroll::All() {
    return Scrolls();
}

PanelScroll* PanelScroll::Find(const UIPanel& panel) {
    // Where two scroll views name the same panel, the one that entered first wins.
    for (PanelScroll* scroll : Scrolls())
        if (scroll->ScrolledPanel() == &panel) return scroll;
    return nullptr;
}

void PanelScroll::EnterScrolls() {
    // Leaving first keeps a scroll view from standing in the list twice; one that enters again
    // moves to the end.
    LeaveScrolls();
    Scrolls().push_back(this);
}

void PanelScroll::LeaveScrolls() {
    // Does nothing for one that isn't listed, so the destructor may call it after OnDisable has.
    std::erase(Scrolls(), this);
}

}  // namespace ui
