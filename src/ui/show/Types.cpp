#include "ui/show/Types.h"

#include "platform/phone/InterfaceAnchors.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/UIResFacade.h"

namespace ui {
namespace {

class Anchors : public platform::InterfaceAnchors {
public:
    bool CanOpAnchors() const override { return UIShowFacade::Inst().CanOpAnchors(); }
    void MoveAnchors() override { UIShowFacade::Inst().MoveAnchors(); }
    void ResetScreenInitInfo() override { UIShowFacade::Inst().ResetScreenInitInfo(); }
    void UpdateAnchorsWhenFocus() override { UIShowFacade::Inst().UpdateAnchorsWhenFocus(); }

private:
    core::Provided<platform::InterfaceAnchors> provided_{*this};
};

}  // namespace

void RegisterShowTypes() {
    static Anchors anchors;
    UIResFacade::onDestroyObject = [](int findId) { UIShowFacade::Inst().DestoryComp(findId); };
}

}  // namespace ui
