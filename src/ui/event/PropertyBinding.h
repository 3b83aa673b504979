#pragma once

#include "core/objects/UIDataObject.h"
#include "engine/objects/Value.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace ui {

/// A field or a property of a component, by name. A property is a described method of that name, such as "width", and
/// can be written where there is another one with "Set" before it.
class PropertyReference : public core::UIDataObject {
    ENGINE_TYPE(PropertyReference);

public:
    PropertyReference() = default;
    PropertyReference(engine::Component* target, std::string name) { Set(target, std::move(name)); }

    static constexpr int s_Hash = 176685132;  ///< of each

    int targetIdTsk = -1;  ///< of `mTarget` in its template; -1 for none
    engine::Handle<engine::Component> mTarget;
    std::string mName;

    engine::Component* target() const { return mTarget.Get(); }
    void Set(engine::Component* target, std::string name);
    void Clear() { Set(nullptr, {}); }
    /// Looks the member up anew, after a field above was written.
    void Reset() { known_ = false; }

    bool isValid() const { return mTarget && !mName.empty(); }
    bool isEnabled() const { return mTarget && mTarget->IsEnabled(); }
    /// Null where there is no such member.
    const engine::Kind* GetPropertyType();
    engine::Value Get();
    /// Texts and numbers are converted into each other. False where there is nothing to write; a value that can't be
    /// converted is logged too.
    bool Set(const engine::Value& value);

    bool Equals(const PropertyReference* other) const;
    /// Such as "UILabel.text"; empty without a target.
    std::string ToString() const;

    bool ReadFrom(core::QelmarStream& stream) override;
    bool ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<PropertyReference>(); }

private:
    bool Find();

    bool known_ = false;
    const engine::Field* field_ = nullptr;
    const engine::Method *getter_ = nullptr, *setter_ = nullptr;
};

/// Copies a property of one component to that of another, or both ways, each frame or once.
class PropertyBinding : public StreamDataBehaviour {
    ENGINE_TYPE(PropertyBinding);

public:
    std::shared_ptr<PropertyReference> source, target;
    BindingDirection direction = BindingDirection::eSourceUpdatesTarget;
    BindingUpdate update = BindingUpdate::eOnUpdate;
    bool editMode = true;  ///< kept for templates

    /// Copies now. In both directions the side that changed since the last time wins, the source first.
    void UpdateTarget();

    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void FixedUpdate() override;

private:
    engine::Value lastValue_;
    bool hasLastValue_ = false;
};

}  // namespace ui
