#include "platform/phone/InterfaceAnchors.h"

namespace platform {

InterfaceAnchors& InterfaceAnchors::Nobody() {
    static class : public InterfaceAnchors {
        bool CanOpAnchors() const override { return false; }
        void MoveAnchors() override {}
        void ResetScreenInitInfo() override {}
        void UpdateAnchorsWhenFocus() override {}
    } nobody;
    return nobody;
}

}  // namespace platform
