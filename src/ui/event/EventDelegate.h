#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/UIDataObject.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

using EventCallback = engine::Delegate<void(int userId)>;

/// A parameter that a template stores with an event. Nobody passes it on; it is kept and copied.
class UIParameter : public core::UIDataObject {
    ENGINE_TYPE(UIParameter);

public:
    engine::Handle<engine::Object> obj;
    std::string field;
    engine::Value mValue;

    /// `obj` where `mValue` is none.
    engine::Value Value() const;
    /// The class of `mValue`, or "null".
    std::string type() const;

    bool ReadFrom(core::QelmarStream& stream) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<UIParameter>(); }
};

class EventDelegate;
/// What a button, a tween or a field does when something happens to it. Each belongs to its component.
using EventDelegates = std::vector<std::shared_ptr<EventDelegate>>;

/// One entry of such a list: a function of the program, or a method that a component is asked for by name.
///
///     EventDelegate::AddCallback(button->onClick, {this, &ShopView::OnBuy}, itemId, false);
///
/// Main thread only.
class EventDelegate : public core::UIDataObject {
    ENGINE_TYPE(EventDelegate);

public:
    using Parameters = std::vector<std::shared_ptr<UIParameter>>;

    EventDelegate() = default;
    explicit EventDelegate(EventCallback callback) { Set(std::move(callback)); }
    EventDelegate(StreamDataBehaviour* target, std::string methodName) { Set(target, std::move(methodName)); }

    static constexpr int s_Hash = 1733501666;  ///< of each: equal entries differ in what they keep

    int TargetIdTsk = -1;  ///< of `mTarget` in its template; -1 for none
    engine::Handle<StreamDataBehaviour> mTarget;
    std::string mMethodName;
    Parameters mParameters;
    int m_userID = 0;      ///< what the callback or the method is given
    bool oneShot = false;  ///< ExecuteAll removes it after its first run
    EventCallback mCachedCallback;
    /// Kept for templates that store them.
    bool mRawDelegate = false, mCached = false;

    StreamDataBehaviour* target() const { return mTarget.Get(); }
    const std::string& methodName() const { return mMethodName; }
    const Parameters& parameters() const { return mParameters; }
    // Each of these forgets the callback and the parameters.
    void SetTarget(StreamDataBehaviour* target);
    void SetMethodName(std::string name);
    void Set(StreamDataBehaviour* target, std::string methodName);
    void Set(EventCallback callback);
    void Clear() { Set(nullptr, {}); }

    bool isValid() const;
    /// A callback always is; a method while its component is.
    bool isEnabled() const;
    /// False where there is nothing to call. A component without the method does nothing, which counts as called.
    bool Execute() const;

    bool Equals(const EventCallback& callback) const { return callback && mCachedCallback == callback; }
    /// Parameters and user ids may differ. None equals an entry that isn't valid.
    bool Equals(const EventDelegate* other) const;
    /// Such as "UIButton/OnClick"; empty where there is neither target nor callback.
    std::string ToString() const;

    bool ReadFrom(core::QelmarStream& stream) override;
    bool ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) override;
    /// Target, method and parameters; a callback stays behind.
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<EventDelegate>(); }

    // ---- Lists ----

    /// Replace all that the list holds.
    static std::shared_ptr<EventDelegate> Set(EventDelegates& list, EventCallback callback);
    static void Set(EventDelegates& list, std::shared_ptr<EventDelegate> entry);
    /// An equal callback that is already there stays as it is, with its user id, and is returned.
    static std::shared_ptr<EventDelegate> AddCallback(EventDelegates& list, EventCallback callback, int userId = 0,
                                                      bool oneShot = false);
    /// Adds a copy, unless the list has an equal entry.
    static void Add(EventDelegates& list, const EventDelegate& entry, bool oneShot);
    static void AddDelegate(EventDelegates& list, const EventDelegate& entry) { Add(list, entry, entry.oneShot); }
    /// The first equal entry. False where there is none.
    static bool Remove(EventDelegates& list, const EventCallback& callback);
    static bool Remove(EventDelegates& list, const EventDelegate& entry);
    static EventDelegates Copy(const EventDelegates& list);

    /// True where at least one entry is valid.
    static bool IsValid(const EventDelegates& list);
    /// Runs each in order, also those that are added meanwhile. One that fails is logged and costs no other.
    static void ExecuteAll(EventDelegates& list);
};

}  // namespace ui
