/*
 * Supplies a do-nothing object for each of two interfaces, so that calls through the reference
 * need no null check.
 */
#include "core/service/PostEffects.h"
#include "core/service/ScriptFrame.h"

namespace core {

ScriptFrame& ScriptFrame::Nobody() {
    struct NoScripts final : ScriptFrame {
        void UpdatePre() override {}
        void Update() override {}
    };
    // Made at the first call and shared by all later ones.
    static NoScripts none;
    return none;
}

PostEffects& PostEffects::Nobody() {
    struct NoEffects final : PostEffects {
        void SetEnabled(PostEffectKind, bool) override {}
        void SetFloat(int, int, const std::string&, float) override {}
    };
    static NoEffects none;
    return none;
}

}  // namespace core
