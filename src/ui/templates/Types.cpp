/*
 * Answers the questions of core::TemplateProxy about template instances by handing the find-id on
 * to the facade.
 */
#include "ui/templates/Types.h"

#include "core/questions/TemplateProxy.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UIResManager.h"

namespace ui {
namespace {

/// Asks the facade that scripts use.
class Templates : public core::TemplateProxy {
public:
    bool HasBinder(int findId) override { return Binder(findId) != nullptr; }
    engine::Object* GetComponent(int findId, int index, bool logIfMissing) override {
        const PrefabBinder* binder = Binder(findId);
        return binder ? binder->GetComponent(index, logIfMissing) : nullptr;
    }
    engine::Node* GetBoundNode(int findId, int index, bool logIfMissing) override {
        const PrefabBinder* binder = Binder(findId);
        return binder ? binder->GetBoundObject(index, logIfMissing) : nullptr;
    }
    engine::Node* GetRoot(int findId) override { return UIResFacade::Instance->GetObjByFindId(findId); }

private:
    // Asking makes the copy where nobody has yet, so even HasBinder can clone a template. Without
    // a facade it throws.
    static PrefabBinder* Binder(int findId) { return UIResFacade::Instance->GetBinderByFindId(findId); }

    core::Provided<core::TemplateProxy> provided_{*this};
};

}  // namespace

void RegisterTemplateTypes() {
    engine::TypeOf<UIInfoTable>();
    engine::TypeOf<UIResManager>();
    // Static, so that the object is made on the first call alone and lives until the program ends.
    static Templates templates;
}

}  // namespace ui
