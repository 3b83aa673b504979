/*
 * Supplies the answers for when nobody holds template instances, false or null, from one object
 * without state that is created on first use.
 */
#include "core/questions/TemplateProxy.h"

namespace core {

TemplateProxy& TemplateProxy::Nobody() {
    struct NoTemplates final : TemplateProxy {
        bool HasBinder(int) override { return false; }
        engine::Object* GetComponent(int, int, bool) override { return nullptr; }
        engine::Node* GetBoundNode(int, int, bool) override { return nullptr; }
        engine::Node* GetRoot(int) override { return nullptr; }
    };
    static NoTemplates none;
    return none;
}

}  // namespace core
