/*
 * Carries UI events to scripts and lets scripts raise such events themselves. Regist enters a
 * callback id in s_listened, stores it for the node and adds a shared handler to the node's
 * listener. When the event comes, the handler looks the id up in s_listened and passes it on
 * through LuaCallbackQueue, or drops the event if the id is gone. Clicks take another route: they
 * are handed to the listener by SetScriptClick and don't enter the table.
 */
#include <map>
#include <unordered_map>

#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "core/questions/TemplateProxy.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/controls/MyUITab.h"
#include "ui/event/UIEventListener.h"

namespace bindings {

namespace {

using engine::Node;
using script::LuaCallbackQueue;
using ui::UIEventListener;

/// Where scripts registered a callback. All events share the table: whoever removes an id silences it everywhere.
struct Listened {
    int findId, index;
};
// The key is the callback id alone. If id 5 is registered for part 2 and then for part 3, the
// entry for part 2 is overwritten, and events with id 5 report index 3 from then on.
std::unordered_map<int, Listened> s_listened;
// There is one such callback for all buttons and tabs; setting another replaces it.
int s_buttonClickCallback = 0;  ///< 0 for none

// The pointer leads into the table and holds only until the id is erased, so the handlers use it
// at once and don't keep it.
const Listened* FindListened(int callback) {
    const auto found = s_listened.find(callback);
    return found == s_listened.end() ? nullptr : &found->second;
}

void ReportButtonClick(float x, float y) {
    if (s_buttonClickCallback) LuaCallbackQueue::AddButtonClickCallback(s_buttonClickCallback, x, y);
}

// ---- What happens, on its way to the scripts ----

void OnPlainEvent(Node* /*node*/, int callback) {
    // The index goes first and the find-id second, the reverse of the order in which scripts pass
    // them: part 3 of instance 12 arrives as 3, 12.
    if (const Listened* at = FindListened(callback))
        LuaCallbackQueue::AddIntIntCallback(callback, at->index, at->findId);
}

void OnButtonEvent(Node* node, int callback) {
    // OnPlainEvent makes the same check, but without this one an id that was removed would still
    // send its click position.
    if (!FindListened(callback)) return;
    OnPlainEvent(node, callback);
    const engine::Vector3 position = node->GetTransform().Position();
    ReportButtonClick(position.x, position.y);
}

// Passes the state on through CallBoolDelegate, where the other handlers use one of the queue's
// Add functions.
void OnStateEvent(Node* /*node*/, bool state, int callback) {
    const Listened* at = FindListened(callback);
    if (!at) return;
    LuaCallbackQueue::CallBoolDelegate(callback, at->index, state);
}

void OnScrollEvent(Node* /*node*/, float delta, int callback) {
    if (const Listened* at = FindListened(callback)) LuaCallbackQueue::AddIntFloatCallback(callback, at->index, delta);
}

void OnKeyEvent(Node* /*node*/, int key, int callback) {
    if (const Listened* at = FindListened(callback)) LuaCallbackQueue::AddKeyCodeCallback(callback, at->index, key);
}

// Regist and Unregist take a handler as a reference template argument, which needs a named object
// with static storage. Both functions of an event name the same object, so the handler taken away
// is the one that was added.
const ui::ClickEventHandler s_onPlain = &OnPlainEvent, s_onButton = &OnButtonEvent;
const ui::StateEventHandler s_onState = &OnStateEvent;
const ui::ScrollEventHandler s_onScroll = &OnScrollEvent;
const ui::KeyEventHandler s_onKey = &OnKeyEvent;

// ---- What scripts call ----

/// The node's, made when it is missing.
UIEventListener& ListenerAt(int findId, int index) {
    return UIEventListener::Get(ui::NeedPart(findId, index, ui::PartRules::kListener));
}

template <ui::CallbackIds& ids, auto add, const auto& handler>
void Regist(int findId, int index, int callback) {
    s_listened[callback] = {findId, index};
    UIEventListener& listener = ListenerAt(findId, index);
    // The handler is shared by all nodes, so the id that tells one script callback from another
    // has to be stored for the node.
    ids.Set(listener.GetNode(), callback);
    (listener.*add)(handler);
}

template <ui::CallbackIds& ids, auto remove, const auto& handler>
void Unregist(int findId, int index, int callback) {
    // From here on the handlers ignore the id, for this event and for any other that uses it.
    s_listened.erase(callback);
    UIEventListener& listener = ListenerAt(findId, index);
    // Goes by the node, not by the callback passed in; that number only decides which entry leaves
    // s_listened.
    ids.Remove(listener.GetNode());
    (listener.*remove)(handler);
}

/// As if it had happened to another node of the same template.
template <auto call, class... A>
void CallFor(int findId, int index, int target, A... value) {
    // The listener at index runs the call, but the node it is told about is target. With 12, 3, 5
    // the listener of part 3 acts for part 5, both in instance 12.
    UIEventListener& listener = ListenerAt(findId, index);
    (listener.*call)(&ui::NeedPart(findId, target, ui::PartRules::kTarget), value...);
}

// Runs the listener's own event method, with no other node named, and passes on the value where
// the event has one.
template <auto event, class... A>
void Happen(int findId, int index, A... value) {
    (ListenerAt(findId, index).*event)(value...);
}

void OnDrag(int findId, int index, float x, float y) {
    // Scripts pass two numbers where the listener takes one position, so Happen, which passes
    // arguments on one by one, doesn't fit.
    ListenerAt(findId, index).OnDrag({x, y});
}

void OnDrop(int findId, int index, int dropped) {
    UIEventListener& listener = ListenerAt(findId, index);
    listener.OnDrop(&ui::NeedPart(findId, dropped, ui::PartRules::kTarget));
}

void RegistClick(int findId, int index, int callback) {
    ListenerAt(findId, index).SetScriptClick(findId, index, callback);
}

void RemoveClick(int findId, int index, int /*callback*/) {
    // Registering 0 is how a click callback is taken away; the id given by the script isn't looked
    // at.
    RegistClick(findId, index, 0);
}

void SaveText(const std::string& path, const std::string& text) {
    // The three bytes are the UTF-8 byte order mark, which tells readers the encoding. It is
    // written in front of an empty text too.
    engine::File::Write(path, "\xEF\xBB\xBF" + text);
}

/// A store that the scripts share. Nobody here reads it.
using NamedLists = std::map<std::string, std::shared_ptr<std::vector<std::string>>>;
std::shared_ptr<NamedLists> s_lists = std::make_shared<NamedLists>();

}  // namespace

void BindEventListener(script::Binder& binder) {
    using L = UIEventListener;
    using Listener = Component<L>;
    auto c = binder.cls<Listener>("luaBridge.UIBridge.UIEventListenerBridge");
    c.ctor();

    // For each event: where the node's callback id is kept, and what brings it to the scripts.
#define EVENT(On, ids, handler)                                   \
    c.fn("Regist" #On, &Regist<L::ids, &L::Regist##On, handler>); \
    c.fn("Remove" #On, &Unregist<L::ids, &L::Remove##On, handler>)
    // Each of these lines makes two script functions, here RegistonSubmit and RemoveonSubmit. The
    // handler decides what the script receives: s_onButton also reports the node's position to the
    // button click callback, s_onState passes a bool, s_onScroll a float and s_onKey a key.
    EVENT(onSubmit, s_DicSubmitID, s_onButton);
    EVENT(onBeforeClick, s_DicBeforeClickID, s_onPlain);
    EVENT(onAfterClick, s_DicAfterClickID, s_onPlain);
    EVENT(onDoubleClick, s_DicDoubleClickID, s_onButton);
    EVENT(onHover, s_DicHover, s_onState);
    EVENT(onSelect, s_DicSelect, s_onState);
    EVENT(onScroll, s_DicScroll, s_onScroll);
    EVENT(onDragStart, s_DicDragStart, s_onPlain);
    EVENT(onDragOver, s_DicDragOver, s_onPlain);
    EVENT(onDragOut, s_DicDragOut, s_onButton);
    EVENT(onDragEnd, s_DicDragEnd, s_onButton);
    EVENT(onKey, s_DicKey, s_onKey);
    EVENT(onTooltip, s_DicTooltipID, s_onState);
    EVENT(OnPress, s_DicPressID, s_onState);
#undef EVENT
    c.fn("RegistonClick", &RegistClick).fn("RemoveonClick", &RemoveClick);

    // The types listed after a method are those of its arguments beyond the target node, so they
    // must match its signature.
    c.fn("CallonSubmit", &CallFor<&L::CallonSubmit>).fn("CallonClick", &CallFor<&L::CallonClick>);
    c.fn("CallonDoubleClick", &CallFor<&L::CallonDoubleClick>).fn("CallonDragStart", &CallFor<&L::CallonDragStart>);
    c.fn("CallonDragOver", &CallFor<&L::CallonDragOver>).fn("CallonDragOut", &CallFor<&L::CallonDragOut>);
    c.fn("CallonDragEnd", &CallFor<&L::CallonDragEnd>).fn("CallonHover", &CallFor<&L::CallonHover, bool>);
    c.fn("CallonSelect", &CallFor<&L::CallonSelect, bool>).fn("CallonTooltip", &CallFor<&L::CallonTooltip, bool>);
    c.fn("CallOnPress", &CallFor<&L::CallOnPress, bool>).fn("CallonScroll", &CallFor<&L::CallonScroll, float>);
    c.fn("CallonKey", &CallFor<&L::CallonKey, int>);

    c.fn("OnSubmit", &Happen<&L::OnSubmit>).fn("OnClick", &Happen<&L::OnClick>);
    c.fn("OnDoubleClick", &Happen<&L::OnDoubleClick>).fn("OnDragStart", &Happen<&L::OnDragStart>);
    c.fn("OnDragOver", &Happen<&L::OnDragOver>).fn("OnDragOut", &Happen<&L::OnDragOut>);
    c.fn("OnDragEnd", &Happen<&L::OnDragEnd>).fn("OnHover", &Happen<&L::OnHover, bool>);
    c.fn("OnPress", &Happen<&L::OnPress, bool>).fn("OnSelect", &Happen<&L::OnSelect, bool>);
    c.fn("OnTooltip", &Happen<&L::OnTooltip, bool>).fn("OnScroll", &Happen<&L::OnScroll, float>);
    c.fn("OnKey", &Happen<&L::OnKey, int>).fn("OnDrag", &OnDrag).fn("OnDrop", &OnDrop);

    c.fn("Clear", &Happen<&L::Clear>);
    c.fn("parameter", Listener::GetText<&L::parameter>).fn("parameterSet", Listener::Set<&L::parameter>);
    c.fn("setButtonClickFun", [](int callback) { s_buttonClickCallback = callback; });
    c.fn("CallButtonClickFun", &ReportButtonClick);
    c.fn("SaveFileToProject", &SaveText);
    c.var("lisDic", &s_lists);

    // Tabs report through the same function as buttons, so their clicks also reach the callback
    // set by setButtonClickFun.
    ui::MyUITab::onButtonClick = &ReportButtonClick;
}

}  // namespace bindings
