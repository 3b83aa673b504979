/*
 * Keeps lists of event entries and runs them, where an entry is either a callback or a method name
 * sent to a target's node. Entries are read from a stream with only the target's number, and
 * ResolveReferences later turns that into the object. The list functions treat entries as the same
 * when callback, target and method agree. ExecuteAll goes through a list that its own entries may
 * change while they run.
 */
#include "ui/event/EventDelegate.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "resource/stored/TokenStreamLoader.h"

namespace ui {
namespace {

using engine::Value;

/// A text and its count.
constexpr std::size_t kSmallestParameter = 2;

// Takes a callback or a pointer to an entry, whichever Equals accepts, and passes over null
// entries.
auto FindEqual(EventDelegates& list, const auto& wanted) {
    return std::ranges::find_if(list, [&](const auto& entry) { return entry && entry->Equals(wanted); });
}

bool RemoveFirst(EventDelegates& list, const auto& wanted) {
    const auto found = FindEqual(list, wanted);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

}  // namespace

// ---- Parameters ----

ENGINE_DEFINE(UIParameter, core::UIDataObject, "Tessark.CommonSystem.UICommon.Internal.UIParameter") {
    type.Stored("obj", &UIParameter::obj).Stored("field", &UIParameter::field).Stored("mValue", &UIParameter::mValue);
}

// The object stands in while no value was set. The type is written in full because the method's
// own name hides it here.
Value UIParameter::Value() const {
    return mValue.IsNone() ? engine::Value(obj) : mValue;
}

bool UIParameter::ReadFrom(core::QelmarStream& stream) {
    field = stream.ReadString();
    return true;
}

void UIParameter::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (auto* parameter = dynamic_cast<UIParameter*>(target)) {
        parameter->field = field;
        parameter->mValue = mValue;
    }
    UIDataObject::CopyTo(target, copyFlag);
}

// ---- One entry ----

ENGINE_DEFINE(EventDelegate, core::UIDataObject, "Tessark.CommonSystem.UICommon.Internal.EventDelegate") {
    type.Stored("TargetIdTsk", &EventDelegate::TargetIdTsk)
        .Stored("mTarget", &EventDelegate::mTarget)
        .Stored("mMethodName", &EventDelegate::mMethodName)
        .Stored("mParameters", &EventDelegate::mParameters)
        .Stored("m_userID", &EventDelegate::m_userID)
        .Stored("oneShot", &EventDelegate::oneShot)
        .Stored("mRawDelegate", &EventDelegate::mRawDelegate)
        .Stored("mCached", &EventDelegate::mCached);
}

// Turns the entry into one with a target: an old callback would otherwise win in Execute. The
// parameters belonged to the former method and go too, while m_userID and oneShot stay.
void EventDelegate::Set(StreamDataBehaviour* target, std::string methodName) {
    mCachedCallback = nullptr;
    mRawDelegate = mCached = false;
    mParameters.clear();
    mTarget = target;
    mMethodName = std::move(methodName);
}

void EventDelegate::Set(EventCallback callback) {
    Clear();
    mCachedCallback = std::move(callback);
    mRawDelegate = static_cast<bool>(mCachedCallback);
}

// The name is moved into the parameter of Set and from there back into the member. As in
// SetMethodName, the parameters and the callback are lost.
void EventDelegate::SetTarget(StreamDataBehaviour* target) {
    Set(target, std::move(mMethodName));
}

void EventDelegate::SetMethodName(std::string name) {
    Set(mTarget.Get(), std::move(name));
}

bool EventDelegate::isValid() const {
    return mCachedCallback || (mTarget && !mMethodName.empty());
}

// A callback has no target that could be disabled, so it counts as enabled. Execute doesn't ask
// for this; a caller that cares has to.
bool EventDelegate::isEnabled() const {
    return mCachedCallback || (mTarget && mTarget->IsEnabled());
}

// The callback goes before the target if both are there. Either gets m_userID, not mParameters.
// True means that the call was made, not that the node had a method of that name.
bool EventDelegate::Execute() const {
    if (!isValid()) return false;
    if (mCachedCallback)
        mCachedCallback(m_userID);
    else
        mTarget->GetNode().SendMessage(mMethodName, m_userID);
    return true;
}

// Null equals an entry that can't run. User number, oneShot and parameters don't count: two
// entries for the same method with the numbers 1 and 2 are equal.
bool EventDelegate::Equals(const EventDelegate* other) const {
    if (!other) return !isValid();
    return mCachedCallback == other->mCachedCallback && mTarget == other->mTarget && mMethodName == other->mMethodName;
}

// A target of type A.B.Button with the method OnClick gives Button/OnClick. Without a dot rfind
// returns npos, which plus 1 is 0, so the whole name is kept.
std::string EventDelegate::ToString() const {
    if (!mTarget) return mCachedCallback ? "[delegate]" : "";
    const std::string type = mTarget->GetType().name;
    return type.substr(type.rfind('.') + 1) + "/" + (mMethodName.empty() ? "[delegate]" : mMethodName);
}

// The order of the reads is the stored format. The parameter is added before it is read, so after
// a failure the list ends with an incomplete one.
bool EventDelegate::ReadFrom(core::QelmarStream& stream) {
    TargetIdTsk = stream.ReadInt();
    mMethodName = stream.ReadString();
    mParameters.clear();
    for (int left = resource::ReadCount(stream, kSmallestParameter); left > 0; --left) {
        mParameters.push_back(std::make_shared<UIParameter>());
        if (!mParameters.back()->ReadFrom(stream)) return false;
    }
    return true;
}

bool EventDelegate::ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) {
    if (!UIDataObject::ResolveReferences(objects)) return false;
    const auto found = objects.find(TargetIdTsk);
    // The number -1 stands for no target. An unknown number leaves mTarget as it was, and an
    // object of another type makes it null; neither counts as a failure.
    if (TargetIdTsk != -1 && found != objects.end()) mTarget = dynamic_cast<StreamDataBehaviour*>(found->second.Peek());
    return true;
}

void EventDelegate::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (auto* entry = dynamic_cast<EventDelegate*>(target)) {
        entry->TargetIdTsk = TargetIdTsk;
        entry->mTarget = mTarget;
        entry->mMethodName = mMethodName;
        // Copies the pointers, so both entries share the same parameter objects.
        entry->mParameters = mParameters;
    }
    UIDataObject::CopyTo(target, copyFlag);
}

// ---- Lists ----

std::shared_ptr<EventDelegate> EventDelegate::Set(EventDelegates& list, EventCallback callback) {
    auto entry = std::make_shared<EventDelegate>(std::move(callback));
    Set(list, entry);
    return entry;
}

// Replaces whatever was in the list by this one entry.
void EventDelegate::Set(EventDelegates& list, std::shared_ptr<EventDelegate> entry) {
    list = {std::move(entry)};
}

std::shared_ptr<EventDelegate> EventDelegate::AddCallback(EventDelegates& list, EventCallback callback, int userId,
                                                          bool oneShot) {
    // The entry already there is returned unchanged, so userId and oneShot of this call have no
    // effect then.
    if (const auto known = FindEqual(list, callback); known != list.end()) return *known;
    auto entry = std::make_shared<EventDelegate>(std::move(callback));
    entry->m_userID = userId;
    entry->oneShot = oneShot;
    list.push_back(entry);
    return entry;
}

// An entry that has a callback is added by that alone. One with a target and a method is copied,
// so that oneShot can differ from the caller's entry, though the parameter objects are shared.
void EventDelegate::Add(EventDelegates& list, const EventDelegate& entry, bool oneShot) {
    if (!entry.mTarget || entry.mMethodName.empty() || entry.mCachedCallback) {
        AddCallback(list, entry.mCachedCallback, entry.m_userID, oneShot);
    } else if (FindEqual(list, &entry) == list.end()) {
        auto copy = std::make_shared<EventDelegate>(entry.mTarget.Get(), entry.mMethodName);
        copy->mParameters = entry.mParameters;
        copy->oneShot = oneShot;
        list.push_back(std::move(copy));
    }
}

bool EventDelegate::Remove(EventDelegates& list, const EventCallback& callback) {
    return RemoveFirst(list, callback);
}

bool EventDelegate::Remove(EventDelegates& list, const EventDelegate& entry) {
    return RemoveFirst(list, &entry);
}

EventDelegates EventDelegate::Copy(const EventDelegates& list) {
    EventDelegates copies;
    // Null entries are kept as null, so that each copy has the same place as its original.
    for (const auto& entry : list)
        copies.push_back(entry ? std::static_pointer_cast<EventDelegate>(entry->Clone()) : nullptr);
    return copies;
}

bool EventDelegate::IsValid(const EventDelegates& list) {
    return std::ranges::any_of(list, [](const auto& entry) { return entry && entry->isValid(); });
}

// Runs each entry once, also when calls add, remove or move entries meanwhile. The shared pointer
// keeps the running entry alive if it is removed. Entries added during the run get their turn in
// the same pass, unless they equal one that is done.
void EventDelegate::ExecuteAll(EventDelegates& list) {
    const EventDelegates before = list;  // may have equal entries, with numbers of their own
    EventDelegates done;
    for (std::size_t i = 0; i < list.size();) {
        const std::shared_ptr<EventDelegate> entry = list[i], next = i + 1 < list.size() ? list[i + 1] : nullptr;
        // One that registers itself anew while it runs isn't run again.
        const bool isNew = std::ranges::find(before, entry) == before.end();
        const auto known = isNew ? FindEqual(done, entry.get()) : std::ranges::find(done, entry);
        if (!entry || known != done.end()) {
            ++i;
            continue;
        }
        done.push_back(entry);
        engine::Guard("an event of the interface", [&] { entry->Execute(); });
        // A one-shot entry goes after its call, even if Execute found nothing to run.
        const bool isEnded = entry->oneShot && std::erase(list, entry) > 0;
        // The call may have changed the list, and what came next can have another place.
        const auto place = next ? std::ranges::find(list, next) : list.end();
        // Goes on at the remembered next entry, wherever it is now. In A, B, C with A as a
        // one-shot, B is found at 0 after the removal and i stays 0. If next is gone, i moves on
        // by one, unless the erased entry has already let the rest move up.
        if (place != list.end())
            i = static_cast<std::size_t>(place - list.begin());
        else if (!isEnded)
            ++i;
    }
}

}  // namespace ui
