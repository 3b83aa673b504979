#pragma once

#include "core/service/Provided.h"

namespace engine {
class Node;
class Object;
}  // namespace engine

namespace core {

/// How scripts name the parts of the interface: a find-id for each instance of a template, and within it an index for
/// each thing that its binder has bound. Whoever holds the instances answers. Main thread only.
class TemplateProxy {
public:
    /// False also for an instance whose template has no binder.
    virtual bool HasBinder(int findId) = 0;
    /// Null where nothing is bound under the index, which is logged if so wanted, or where there is no binder.
    virtual engine::Object* GetComponent(int findId, int index, bool logIfMissing = true) = 0;
    /// The node that this component sits on, or that is bound itself.
    virtual engine::Node* GetBoundNode(int findId, int index, bool logIfMissing = true) = 0;
    virtual engine::Node* GetRoot(int findId) = 0;

    static TemplateProxy& Nobody();

protected:
    ~TemplateProxy() = default;
};

}  // namespace core
