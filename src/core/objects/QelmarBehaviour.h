#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace core {

/// The base of the framework's own components.
class QelmarBehaviour : public engine::Component {
    ENGINE_TYPE(QelmarBehaviour);

public:
    /// The number of the class, 0 where it has none.
    virtual int GetTypeCode() const { return 0; }
    /// Copies the settings to a component of the same class.
    virtual void CloneTo(QelmarBehaviour* target) const { target->bClone = true; }
    /// Releases what the component holds; it stays on its node.
    virtual void Destroy() {}

    int typevalue() const { return typevalue_; }
    const std::string& StringType() const { return stringType_; }

    /// True on a component that another one was copied to.
    bool bClone = false;
    /// By which behaviours are put in order.
    int _nOrder = 0;

protected:
    std::string stringType_;
    int typevalue_ = -1;
};

}  // namespace core
