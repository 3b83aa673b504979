/*
 * Connects the platform's anchor interface and UIResFacade's destroy hook to UIShowFacade, whose
 * Instance is looked up at each call and so has to exist by then.
 */
#include "ui/show/Types.h"

#include "platform/phone/InterfaceAnchors.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/UIResFacade.h"

namespace ui {
namespace {

class Anchors : public platform::InterfaceAnchors {
public:
    bool CanOpAnchors() const override { return UIShowFacade::Instance->CanOpAnchors(); }
    void MoveAnchors() override { UIShowFacade::Instance->MoveAnchors(); }
    void ResetScreenInitInfo() override { UIShowFacade::Instance->ResetScreenInitInfo(); }
    void UpdateAnchorsWhenFocus() override { UIShowFacade::Instance->UpdateAnchorsWhenFocus(); }

private:
    core::Provided<platform::InterfaceAnchors> provided_{*this};
};

}  // namespace

void RegisterShowTypes() {
    // Made on the first call and kept until the program ends; a second call only sets the hook
    // again.
    static Anchors anchors;
    UIResFacade::onDestroyObject = [](int findId) { UIShowFacade::Instance->DestoryComp(findId); };
}

}  // namespace ui
