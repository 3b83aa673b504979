/*
 * Registers the class that joins C++ and the Lua scripts, along with a small class of pick result
 * constants. Three helpers fill the same class object in turn, and only then is its constructor
 * entry added. Entries come in three forms: the address of a manager function, a FunctionOf over a
 * manager member, or an adapter from the unnamed namespace. The adapters check list lengths, split
 * or unwrap arguments, or turn a missing result into nil, and then pass control on to the manager.
 */
#include <algorithm>
#include <ranges>

#include "bindings/script/ScriptBindings.h"
#include "client/config/BuildConfig.h"
#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/PickResultVo.h"
#include "ui/controls/UIButton.h"

namespace bindings {

using M = script::CsCallLuaMgr;
using script::FunctionOf;
using script::ScriptTable;

namespace {

// ---- Lists into a script's table. The one that ends too early is an error, but what it has is written. ----

void CheckCount(std::size_t has, int count) {
    // The test for a positive count must come first: cast to an unsigned type, -1 would become a
    // huge number and throw for every list. So a count of zero or less passes, while 2 values for
    // a count of 3 throw.
    if (count > 0 && has < static_cast<std::size_t>(count))
        throw engine::ArgumentError("the list has only " + std::to_string(has) + " values");
}

/// Takes lists of any kind of number, but no tables.
void SetListTableByLen(const ScriptTable& target, const engine::Value& list, int count, int start) {
    // Bound by reference, so the list isn't copied. The check that it is a list at all follows in
    // the next statement, before any value is read as a number.
    const engine::Value::List& values = list.AsList();
    // Tests the whole list, also the values past count, and does so before writing. One text among
    // the numbers therefore throws with the target still untouched.
    if (!(list.IsList() || list.IsNone()) || !std::ranges::all_of(values, &engine::Value::IsNumber))
        throw engine::ArgumentError("invalid arguments to method: CCore.CsCallLuaMgr.SetListTableByLen");
    // Numbers are gathered first and written in one go. The views::take below must not get a
    // negative count, hence the max with 0; it also stops by itself at the end of a short list.
    std::vector<double> numbers;
    for (const engine::Value& value : values | std::views::take(std::max(count, 0)))
        numbers.push_back(value.AsNumber());
    // With UseLuaCSArr on, the caller's start is ignored and writing begins at index 1. A count of
    // zero or less writes nothing.
    if (count > 0) target.Write(client::BuildConfig::UseLuaCSArr ? 1 : start, numbers);
    // Comes after the write on purpose: for a count of 3 and a list of 2, both values are in the
    // table by the time this throws.
    CheckCount(numbers.size(), count);
}

// The manager writes first and the length is judged afterwards, as with the plain numbers. The
// values stay 64-bit integers all the way to the manager and never pass through a double here.
void SetLongListTable(const ScriptTable& target, const std::vector<std::int64_t>& list, int count, int start) {
    M::SetLongListTable(target, list, count, start);
    CheckCount(list.size(), count);
}

// Same order as above: write, then check. A caller that catches the error must reckon with a
// partly filled table.
void SetStringByteListTableByLen(const ScriptTable& target, const std::vector<std::string>& list, int count,
                                 int start) {
    M::SetStringByteListTableByLen(target, list, count, start);
    CheckCount(list.size(), count);
}

// Here all texts share one buffer, and ranges holds an offset and a length for each. With a buffer
// of 5 bytes, the ranges 0, 3, 3, 2 give the first three bytes and then the last two. Unlike the
// other list functions, this one makes all its checks before the manager writes, so an error
// leaves the target as it was.
void SetStringByteListTableByLen2(const ScriptTable& target, const std::vector<std::uint8_t>& buffer,
                                  const std::vector<std::int32_t>& ranges, int count, int start) {
    // Two numbers make one text, so 5 numbers count as 2 texts and the odd one is left over. This
    // check must precede the loop, which reads ranges up to index 2 * count - 1 with no bounds
    // check of its own.
    CheckCount(ranges.size() / 2, count);
    for (int i = 0; i < count; ++i) {
        // Held as 64-bit values because the sum of two large 32-bit numbers could overflow and
        // slip under the buffer size. A text that ends exactly at the buffer's end, such as offset
        // 3 and length 2 in 5 bytes, is allowed.
        const std::int64_t offset = ranges[2 * i], length = ranges[2 * i + 1];
        if (offset < 0 || length < 0 || offset + length > static_cast<std::int64_t>(buffer.size()))
            throw engine::ArgumentError("the buffer ends before its text " + std::to_string(i));
    }
    // A view and no copy: it points into buffer, which lives until this function returns. The cast
    // is needed only because the list holds unsigned bytes.
    const std::string_view bytes(reinterpret_cast<const char*>(buffer.data()), buffer.size());
    M::SetStringByteListTableByLen2(target, bytes, ranges, count, start);
}

// ---- Calls whose arguments or results scripts have in another form ----

/// Nil where the script's function gives nothing.
template <const auto& call>
auto ListOrNil() {
    // The call inside decltype is never run; it only yields the type of the list. The script runs
    // once, through the last pair of brackets. A shared pointer can be null, which a list returned
    // by value can't express.
    return call.template As<std::shared_ptr<decltype(call())>>()();
}

// Scripts pass one vector, while the manager wants three separate coordinates. The other arguments
// keep their order around them.
void SavePickResultData(int kind, int id, engine::Vector3 position, int sort, int index) {
    M::LuaDisplayBridgeManagerInstSavePickResultData(kind, id, position.x, position.y, position.z, sort, index);
}

// Null and empty are different cases here: null returns without telling the manager, while an
// empty list is still reported. The reserve touches the script's own shared list but changes only
// its capacity, so its size stays 0.
void CustomResLoaded(const std::string& name, const std::shared_ptr<std::vector<std::uint8_t>>& bytes) {
    if (!bytes) return;
    bytes->reserve(1);  // an empty list would have no address, which means no bytes
    M::CsCallCustomResLoaded(name, *bytes);
}

// The manager is given just the button's normal sprite, not the button. Need stands between the
// pointer and the member call, so don't replace it with a plain arrow.
void OnButtonClickSound(ui::UIButton* button) {
    M::OnButtonClickSound(script::Need(button).normalSprite());
}

// Takes the class by reference, so its entries land on the same object that the other two helpers
// fill. Keep the form of each entry: members bound through FunctionOf and those bound by address
// aren't declared alike in the manager.
void BindClient(script::Class<M>& c) {
    c.fn("IsInitedTable", &M::IsInitedTable);
    c.fn("InitLuaTable", &M::InitLuaTable);
    c.fn("GetTrack", &M::GetTrack);
    c.fn("Setv_ReveiveMsgByte", FunctionOf<M::Setv_ReveiveMsgByte>);
    c.fn("InstF_CloseSocketCon", &M::InstF_CloseSocketCon);
    c.fn("EventMgrRaiseEvent", FunctionOf<M::EventMgrRaiseEvent>);
    c.fn("EventMgrRaiseEventBool", FunctionOf<M::EventMgrRaiseEventBool>);
    c.fn("EventMgrRaiseEventInt", FunctionOf<M::EventMgrRaiseEventInt>);
    c.fn("EventMgrRaiseEventString", FunctionOf<M::EventMgrRaiseEventString>);
    c.fn("LuaGlobalinit", FunctionOf<M::LuaGlobalinit>);
    c.fn("LuaGlobalSetEngineInit", FunctionOf<M::LuaGlobalSetEngineInit>);
    c.fn("LuaGlobalSetCSVInited", FunctionOf<M::LuaGlobalSetCSVInited>);
    c.fn("LuaGlobalinitComponnent", FunctionOf<M::LuaGlobalinitComponnent>);
    c.fn("ShowExit", FunctionOf<M::ShowExit>);
    c.fn("LuaGlobalSetShouldLockMsg", FunctionOf<M::LuaGlobalSetShouldLockMsg>);
    c.fn("LuaGlobalGetShouldLockMsg", FunctionOf<M::LuaGlobalGetShouldLockMsg>);
    c.fn("LuaGlobalAlertMessage", &M::LuaGlobalAlertMessage);
    c.fn("LuaGlobalOnApplicationQuitCheck", FunctionOf<M::LuaGlobalOnApplicationQuitCheck>);
    c.fn("LuaMemory", FunctionOf<M::LuaMemory>);
    c.fn("LuaGC", FunctionOf<M::LuaGC>);
    c.fn("OnQualityLevelChange", FunctionOf<M::OnQualityLevelChange>);
    c.fn("LuaOffLineReconnectSetFocus", FunctionOf<M::LuaOffLineReconnectSetFocus>);
    c.fn("SetPreFocusTimeVal", FunctionOf<M::SetPreFocusTimeVal>);
    c.fn("JudgeTimePaddingVal", FunctionOf<M::JudgeTimePaddingVal>);
    c.fn("LuaCallCallTimer", &M::LuaCallCallTimer);
    c.fn("GetIp", FunctionOf<M::GetIp>);
    c.fn("GetPort", FunctionOf<M::GetPort>);
    c.fn("OnHttpResponse", FunctionOf<M::OnHttpResponse>);
    c.fn("OnHttpError", FunctionOf<M::OnHttpError>);
    c.fn("JudgeIsInOtherPackage", FunctionOf<M::JudgeIsInOtherPackage>);
    c.fn("CsCallHandleMxpMsg", FunctionOf<M::CsCallHandleMxpMsg>);
    c.fn("SetDicTable", &M::SetDicTable);
    // The 1 goes to the binder with the function, whose last parameter is start; Lua lists begin
    // at index 1 by custom. The four list entries use the local adapters, and binding M's
    // functions instead would lose the length checks.
    c.fn("SetListTableByLen", &SetListTableByLen, 1);
    c.fn("SetLongListTable", &SetLongListTable, 1);
    c.fn("SetStringByteListTableByLen", &SetStringByteListTableByLen, 1);
    c.fn("SetStringByteListTableByLen2", &SetStringByteListTableByLen2, 1);
}

void BindViews(script::Class<M>& c) {
    c.fn("DoLoadTextureCompleteFunc", FunctionOf<M::DoLoadTextureCompleteFunc>);
    c.fn("AddPrivateByJson", FunctionOf<M::AddPrivateByJson>);
    c.fn("UIShowMgrInstOpenLogin", FunctionOf<M::UIShowMgrInstOpenLogin>);
    c.fn("RoleRotateMgrInstRotate", FunctionOf<M::RoleRotateMgrInstRotate>);
    c.fn("LuaDisplayBridgeManagerInstSaveNullResultData", FunctionOf<M::LuaDisplayBridgeManagerInstSaveNullResultData>);
    c.fn("LuaDisplayBridgeManagerInstSavePickResultList", FunctionOf<M::LuaDisplayBridgeManagerInstSavePickResultList>);
    c.fn("LuaCallBackMgrRemoveCallBackLoadComplete", FunctionOf<M::LuaCallBackMgrRemoveCallBackLoadComplete>);
    c.fn("LuaCallBackMgrCallPagehandler", FunctionOf<M::LuaCallBackMgrCallPagehandler>);
    c.fn("LuaCallBackMgrCallOnScreenResizeDic", FunctionOf<M::LuaCallBackMgrCallOnScreenResizeDic>);
    c.fn("LuaCallBackMgrCallBoolDelegate", FunctionOf<M::LuaCallBackMgrCallBoolDelegate>);
    c.fn("LuaCallBackMgrCallOnDragStartNotification", FunctionOf<M::LuaCallBackMgrCallOnDragStartNotification>);
    c.fn("LuaCallBackMgrCallOnDragFinishedNotification", FunctionOf<M::LuaCallBackMgrCallOnDragFinishedNotification>);
    c.fn("UIShowMgrCallControlDestroyById", FunctionOf<M::UIShowMgrCallControlDestroyById>);
    c.fn("SetLogicCheckCallback", FunctionOf<M::SetLogicCheckCallback>);
    // The member itself is the template argument, so each use of ListOrNil becomes a plain
    // function of its own, whose address can be bound like any other.
    c.fn("Get_MapMask_TransparentMapID", &ListOrNil<M::Get_MapMask_TransparentMapID>);
    c.fn("GetDirection", FunctionOf<M::GetDirection>);
    c.fn("StoryUIDestory", FunctionOf<M::StoryUIDestory>);
    c.fn("ExtraPackageResUpdateProgressHandler", FunctionOf<M::ExtraPackageResUpdateProgressHandler>);
    // These last three lead to the local adapters, which change the arguments before the manager
    // sees them.
    c.fn("LuaDisplayBridgeManagerInstSavePickResultData", &SavePickResultData);
    c.fn("CsCallCustomResLoaded", &CustomResLoaded);
    c.fn("OnButtonClickSound", &OnButtonClickSound);
}

// Nearly all entries are direct. SendData_Get and GetAllPlayerHandles go through ListOrNil,
// because they return lists that may be missing.
void BindPlatform(script::Class<M>& c) {
    c.fn("OnReceiveChangeAccount", FunctionOf<M::OnReceiveChangeAccount>);
    c.fn("OnReceiveNetState", FunctionOf<M::OnReceiveNetState>);
    c.fn("OnReciveWinSDKEntrustEvent", FunctionOf<M::OnReciveWinSDKEntrustEvent>);
    c.fn("OnKeResult", FunctionOf<M::OnKeResult>);
    c.fn("OnReceiveAudioState", FunctionOf<M::OnReceiveAudioState>);
    c.fn("OnBackToGameLogin", FunctionOf<M::OnBackToGameLogin>);
    c.fn("OnMovieClose", FunctionOf<M::OnMovieClose>);
    c.fn("OnWebUrl", FunctionOf<M::OnWebUrl>);
    c.fn("CallBackPCSdk", FunctionOf<M::CallBackPCSdk>);
    c.fn("SendLogin", FunctionOf<M::SendLogin>);
    c.fn("SendData_Get", &ListOrNil<M::SendData_Get>);
    c.fn("OffLineOpenLoginState", FunctionOf<M::OffLineOpenLoginState>);
    c.fn("AllFirstMeetComplete", FunctionOf<M::AllFirstMeetComplete>);
    c.fn("LogoMovieOnFinish", FunctionOf<M::LogoMovieOnFinish>);
    c.fn("RoleReShow", FunctionOf<M::RoleReShow>);
    c.fn("GetAllPlayerHandles", &ListOrNil<M::GetAllPlayerHandles>);
    c.fn("UpdateAnchors", FunctionOf<M::UpdateAnchors>);
    c.fn("GetFightResultKeyByType", FunctionOf<M::GetFightResultKeyByType>);
    c.fn("GetIsStoryOut", FunctionOf<M::GetIsStoryOut>);
    c.fn("GetShieldUIDs", FunctionOf<M::GetShieldUIDs>);
    c.fn("CallBackPeltoInitialize", FunctionOf<M::CallBackPeltoInitialize>);
    c.fn("CallBackPeltoPersistLogin", FunctionOf<M::CallBackPeltoPersistLogin>);
    c.fn("CallBackPeltoConnectPlayGameService", FunctionOf<M::CallBackPeltoConnectPlayGameService>);
    c.fn("CallBackPeltoDeepLink", FunctionOf<M::CallBackPeltoDeepLink>);
    c.fn("CallBackCheckMaintenance", FunctionOf<M::CallBackCheckMaintenance>);
    c.fn("CallBackPeltoGameCenterUserStatusChange", FunctionOf<M::CallBackPeltoGameCenterUserStatusChange>);
    c.fn("CallBackPeltoLogin", FunctionOf<M::CallBackPeltoLogin>);
    c.fn("CallBackPeltoLogout", FunctionOf<M::CallBackPeltoLogout>);
    c.fn("CallBackPeltoSetBillingStore", FunctionOf<M::CallBackPeltoSetBillingStore>);
    c.fn("CallBackPeltoPurcaseProduct", FunctionOf<M::CallBackPeltoPurcaseProduct>);
    c.fn("CallBackConsumeProduct", FunctionOf<M::CallBackConsumeProduct>);
    c.fn("CallBackUnconsumedProducts", FunctionOf<M::CallBackUnconsumedProducts>);
    c.fn("CallBackForceConsumeAllProducts", FunctionOf<M::CallBackForceConsumeAllProducts>);
    c.fn("CallBackPeltoGetAccountInfo", FunctionOf<M::CallBackPeltoGetAccountInfo>);
    c.fn("CallBackInitializeBillingStore", FunctionOf<M::CallBackInitializeBillingStore>);
    c.fn("CallBackPeltoDisconnect", FunctionOf<M::CallBackPeltoDisconnect>);
    c.fn("CallBackPeltoChangePartner", FunctionOf<M::CallBackPeltoChangePartner>);
    c.fn("CallBackGetPushNotification", FunctionOf<M::CallBackGetPushNotification>);
    c.fn("CallBackPeltoGetBillingProduct", FunctionOf<M::CallBackPeltoGetBillingProduct>);
    c.fn("CallBackOnBackPressed", FunctionOf<M::CallBackOnBackPressed>);
    c.fn("CallBackKakao", FunctionOf<M::CallBackKakao>);
    c.fn("OpenUpLoadLogView", FunctionOf<M::OpenUpLoadLogView>);
}

}  // namespace

// The three helpers only split up a long list; scripts see one class with all the entries. Keep a
// name unique across all three, since they share that class.
void BindCallManager(script::Binder& binder) {
    auto c = binder.cls<M>("CCore.CsCallLuaMgr");
    BindClient(c);
    BindViews(c);
    BindPlatform(c);
    c.ctor();

    using script::PickResultVo;
    // Registered without a text name, unlike the manager above. Its two num entries hand over the
    // constants' values, not addresses.
    auto p = binder.cls<PickResultVo>();
    p.ctor();
    p.num("eSceneElement", PickResultVo::eSceneElement).num("eDropItem", PickResultVo::eDropItem);
}

}  // namespace bindings
