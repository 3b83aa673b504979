#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Delegate.h"
#include "script/calls/ScriptCall.h"

namespace script {

/// Decoded server messages by the kind of their values, as the scripts read them: one place after the other.
struct MessagePools {
    std::span<const std::int32_t> ints = {};
    std::span<const float> floats = {};
    /// Either whole, or cut from `stringBuffer` by pairs of offset and length.
    std::span<const std::string> strings = {};
    std::string_view stringBuffer = {};
    std::span<const std::int32_t> stringSpans = {};
    /// Either two words for each 64-bit value, or the values.
    std::span<const std::uint32_t> words = {};
    std::span<const std::int64_t> longs = {};
    /// For each message how many values of each kind it has.
    std::span<const std::int32_t> typeDataLengths = {};
};

/// All functions of the scripts that the framework calls by name.
///
/// Each call is a member that is called like a function; ScriptCall says how it fails. Main thread only.
struct CsCallLuaMgr {
    /// Looks the scripts' tables up, and connects the earlier floors' hooks with the calls. The scripts must be
    /// loaded. Throws where the scripts have no timers or no tracebacks; all else is usable even then.
    static void InitLuaTable();
    static bool IsInitedTable();
    /// The scripts' functions that are running, a line each.
    static std::string GetTrack();

    template <class Signature>
    using Call = ScriptCall<Signature>;
    using Text = const std::string&;

    // ---- Start, end and focus ----

    static constexpr Call<void()> LuaGlobalinit{"LuaGlobal", "init"};
    static constexpr Call<void(bool)> LuaGlobalSetCSVInited{"LuaGlobal", "SetCSVInited"};
    static constexpr Call<void(bool)> LuaGlobalSetEngineInit{"LuaGlobal", "SetEngineInit"};
    static constexpr Call<void()> LuaGlobalinitComponnent{"LuaGlobal", "initComponnent"};
    static constexpr Call<void()> UIShowMgrInstOpenLogin{"UIShowMgr", "InstOpenLogin"};
    static constexpr Call<void(bool)> LuaGlobalSetShouldLockMsg{"LuaGlobal", "SetShouldLockMsg"};
    static constexpr Call<bool()> LuaGlobalGetShouldLockMsg{"LuaGlobal", "GetShouldLockMsg"};
    static constexpr Call<void()> AllFirstMeetComplete{"LoginManager", "AllFirstMeetComplete"};
    static constexpr Call<void()> OffLineOpenLoginState{"LoginManager", "CheckFinishOnLogin"};
    static constexpr Call<void()> SendLogin{"LoginManager", "SendLogin"};
    static void InstF_CloseSocketCon();
    static constexpr Call<void()> ShowExit{"LuaGlobal", "ShowExit", kQuietBeforeInit};
    static constexpr Call<bool()> LuaGlobalOnApplicationQuitCheck{"LuaGlobal", "OnApplicationQuitCheck"};
    static constexpr Call<void(bool)> LuaOffLineReconnectSetFocus{"LuaOffLineReconnect", "SetFocus",
                                                                  kWarnBeforeInit | kMayLackAll};
    static constexpr Call<void()> JudgeTimePaddingVal{"LuaOffLineReconnect", "JudgeTimePaddingVal",
                                                      kWarnBeforeInit | kMayLackAll};
    static constexpr Call<void()> SetPreFocusTimeVal{"LuaOffLineReconnect", "SetPreFocusTimeVal",
                                                     kWarnBeforeInit | kMayLackAll};
    static constexpr Call<void()> UpdateAnchors{"MainViewMgr", "UpdateAnchors", kWarnBeforeInit};
    static constexpr Call<void(int)> OnQualityLevelChange{"LuaGlobal", "OnQualityLevelChange", kMayLackTable};
    /// Kilobytes.
    static constexpr Call<int()> LuaMemory{"LuaGlobal", "collectgarbage_count", kMayLackTable};
    static constexpr Call<void()> LuaGC{"LuaGlobal", "collectgarbage_gc"};
    static constexpr Call<std::string(Text)> JudgeIsInOtherPackage{"LuaGlobal", "JudgeIsInOtherPackage"};
    /// Shows the player a message.
    static void LuaGlobalAlertMessage(const std::string& message);
    /// Runs the scripts' due timers, see client::ScriptProxy::CallTimers. Nothing without them.
    static void LuaCallCallTimer(float time, float deltaTime);
    static constexpr Call<void(double)> Setv_ReveiveMsgByte{"SocketManager", "Setv_ReveiveMsgByte"};
    static constexpr Call<void(Text)> CsCallHandleMxpMsg{"SocketManager", "HandleMxpMsg", kQuietBeforeInit};
    static constexpr Call<std::string()> GetIp{"LuaGlobalData", "GetIp"};
    static constexpr Call<int()> GetPort{"LuaGlobalData", "GetPort"};
    static constexpr Call<std::vector<std::string>()> SendData_Get{"ClickStreamMgr", "SendData_Get"};

    // ---- Events of the whole client ----

    static constexpr Call<void(Text)> EventMgrRaiseEvent{"LuaEventMgr", "InstRaiseEvent", kWarnBeforeInit};
    static constexpr Call<void(Text, bool)> EventMgrRaiseEventBool{"LuaEventMgr", "InstRaiseEventBool",
                                                                   kWarnBeforeInit | kMayLackAll};
    static constexpr Call<void(Text, int)> EventMgrRaiseEventInt{"LuaEventMgr", "InstRaiseEventInt", kWarnBeforeInit};
    /// The scripts take texts through the function for numbers.
    static constexpr Call<void(Text, Text)> EventMgrRaiseEventString{"LuaEventMgr", "InstRaiseEventInt",
                                                                     kWarnBeforeInit};

    // ---- User interface, objects, scene and sound ----

    using Ints = const std::vector<std::int32_t>&;
    using Floats = const std::vector<float>&;
    using Texts = const std::vector<std::string>&;
    /// Null for no list, which scripts tell from an empty one.
    using MaybeInts = const std::vector<std::int32_t>*;
    using MaybeFloats = const std::vector<float>*;

    static constexpr Call<void(Text)> DoLoadTextureCompleteFunc{"LuaUrlLoadTexture", "DoLoadTextureCompleteFunc"};
    static constexpr Call<void(int, int)> RoleRotateMgrInstRotate{"RoleRotateMgr", "InstRotate"};
    static constexpr Call<float(int)> GetDirection{"RoleRotateMgr", "GetDirection"};
    static constexpr Call<void()> LuaDisplayBridgeManagerInstSaveNullResultData{"LuaDisplayBridgeManager",
                                                                                "InstSaveNullResultData"};
    /// Kind, id, position, sort value and index of what was picked; the second form takes them of everything.
    static constexpr Call<void(int, int, float, float, float, int, int)> LuaDisplayBridgeManagerInstSavePickResultData{
        "LuaDisplayBridgeManager", "InstSavePickResultData"};
    static constexpr Call<void(MaybeInts, MaybeInts, MaybeFloats, MaybeFloats, MaybeFloats, MaybeInts, MaybeInts)>
        LuaDisplayBridgeManagerInstSavePickResultList{"LuaDisplayBridgeManager", "InstSavePickResultList"};
    static constexpr Call<void(int)> LuaCallBackMgrRemoveCallBackLoadComplete{"LuaCallBackMgr",
                                                                              "RemoveCallBackLoadComplete"};
    static constexpr Call<void(int)> LuaCallBackMgrCallPagehandler{"LuaCallBackMgr", "CallPagehandler"};
    static constexpr Call<void(Ints)> LuaCallBackMgrCallOnScreenResizeDic{"LuaCallBackMgr", "CallOnScreenResizeDic"};
    static constexpr Call<void(int, int, bool)> LuaCallBackMgrCallBoolDelegate{"LuaCallBackMgr", "CallBoolDelegate"};
    static constexpr Call<void(int)> LuaCallBackMgrCallOnDragStartNotification{"LuaCallBackMgr",
                                                                               "CallOnDragStartNotification"};
    static constexpr Call<void(int)> LuaCallBackMgrCallOnDragFinishedNotification{"LuaCallBackMgr",
                                                                                  "CallOnDragFinishedNotification"};
    static constexpr Call<void(int)> UIShowMgrCallControlDestroyById{"UIShowMgr", "CallControlDestroyById"};
    static constexpr Call<bool()> GetIsStoryOut{"UIShowMgr", "IsStoryOut_Get"};
    /// Null means that nobody is to be told, an empty list that everybody is.
    static constexpr Call<std::shared_ptr<std::vector<std::int32_t>>()> GetShieldUIDs{"UIShowMgr", "GetShieldUIDs"};
    static constexpr Call<void()> RoleReShow{"CharacterMgr", "RoleReShow"};
    static constexpr Call<std::vector<std::uint32_t>()> GetAllPlayerHandles{"CharacterMgr", "GetMultiPlayerHandles"};
    static constexpr Call<void()> LogoMovieOnFinish{"MainViewMgr", "LogoMovieOnFinish",
                                                    kWarnBeforeInit | kMayLackTable};
    static constexpr Call<void(int)> StoryUIDestory{"StoryViewMgr", "DestoryUI"};
    static constexpr Call<std::vector<std::int32_t>()> Get_MapMask_TransparentMapID{"GameMapManager",
                                                                                    "Get_MapMask_TransparentMapID"};
    static constexpr Call<bool(float, float)> SetLogicCheckCallback{"GameMapManager", "SetBoxShowHandler"};
    /// With the name of the button's normal sprite.
    static constexpr Call<void(Text)> OnButtonClickSound{"LuaSoundBridgeMgr", "OnButtonClickSound"};

    // ---- Web, resources, logs and chat ----

    static constexpr Call<void(int, Text)> OnHttpResponse{"LuaHttpManager", "OnHttpResponse", kWarnBeforeInit};
    static constexpr Call<void(int)> OnHttpError{"LuaHttpManager", "OnHttpError", kWarnBeforeInit};
    static constexpr Call<void(int, float, int, float)> ExtraPackageResUpdateProgressHandler{
        "LuaExtraPackageLoaderController", "OnResUpdateProgressHandler"};
    /// Nothing for a resource without a name or without bytes.
    static void CsCallCustomResLoaded(std::string_view name, std::span<const std::uint8_t> bytes);
    /// Full paths of the client's log files.
    static constexpr Call<void(Texts)> OpenUpLoadLogView{"UpLoadLogControl", "OpenUpLoadLogView", kWarnBeforeInit};
    static constexpr Call<void(Text)> AddPrivateByJson{"ChatCacheMgr", "AddPrivateByJson"};
    static constexpr Call<int(Text)> GetFightResultKeyByType{"LostHpManager", "getFightResultKeyByType"};

    // ---- The phone ----

    static constexpr Call<void(Text)> OnReceiveChangeAccount{"LuaPhoneReceive", "OnReceiveSwitchAccount",
                                                             kWarnBeforeInit};
    static constexpr Call<void(int)> OnReceiveNetState{"LuaPhoneReceive", "OnReceiveNetState",
                                                       kWarnBeforeInit | kMayLackAll};
    static constexpr Call<void(Text, Text)> OnReciveWinSDKEntrustEvent{"LuaPhoneReceive", "OnReciveWinSDKEntrustEvent",
                                                                       kMayLackAll};
    static constexpr Call<void(Text)> OnKeResult{"LuaPhoneReceive", "OnPayResult", kWarnBeforeInit | kMayLackAll};
    static constexpr Call<void(Text)> OnReceiveAudioState{"LuaPhoneReceive", "OnReceiveAudioState", kWarnBeforeInit};
    static constexpr Call<void()> OnBackToGameLogin{"LuaPhoneReceive", "OnBackToGameLogin", kWarnBeforeInit};
    static constexpr Call<void(Text)> OnWebUrl{"LuaPhoneReceive", "OnWebUrl"};
    static constexpr Call<void()> OnMovieClose{"LuaPhoneReceive", "OnMovieClose"};
    static constexpr Call<void(Text, int, Text)> CallBackPCSdk{"LuaPhoneReceive", "CallBackPCSdk"};

    // ---- The publisher's SDK. The first text is its answer as it came. ----

    static constexpr Call<void(Text, bool, Text)> CallBackPeltoInitialize{"LuaPeltoReceive", "CallBackPeltoInitialize"};
    /// Success, account number and login token.
    static constexpr Call<void(Text, bool, int, Text)> CallBackPeltoPersistLogin{"LuaPeltoReceive",
                                                                                 "CallBackPeltoPersistLogin"};
    static constexpr Call<void(Text, bool, int, Text)> CallBackPeltoLogin{"LuaPeltoReceive", "CallBackPeltoLogin"};
    static constexpr Call<void(Text)> CallBackPeltoLogout{"LuaPeltoReceive", "CallBackPeltoLogout"};
    static constexpr Call<void(Text)> CallBackPeltoDisconnect{"LuaPeltoReceive", "CallBackPeltoDisconnect"};
    static constexpr Call<void(Text, bool, int)> CallBackPeltoChangePartner{"LuaPeltoReceive",
                                                                            "CallBackPeltoChangePartner"};
    static constexpr Call<void(Text, bool)> CallBackPeltoGetAccountInfo{"LuaPeltoReceive",
                                                                        "CallBackPeltoGetAccountInfo"};
    static constexpr Call<void(Text, bool)> CallBackPeltoGameCenterUserStatusChange{
        "LuaPeltoReceive", "CallBackPeltoGameCenterUserStatusChange"};
    static constexpr Call<void(Text)> CallBackPeltoConnectPlayGameService{"LuaPeltoReceive",
                                                                          "CallBackPeltoConnectPlayGameService"};
    static constexpr Call<void(Text)> CallBackPeltoDeepLink{"LuaPeltoReceive", "CallBackPeltoDeepLink"};
    static constexpr Call<void(Text)> CallBackCheckMaintenance{"LuaPeltoReceive", "CallBackCheckMaintenance"};
    static constexpr Call<void(Text)> CallBackGetPushNotification{"LuaPeltoReceive", "CallBackGetPushNotification"};
    static constexpr Call<void()> CallBackOnBackPressed{"LuaPeltoReceive", "CallBackOnBackPressed"};
    static constexpr Call<void(Text)> CallBackInitializeBillingStore{"LuaPeltoReceive",
                                                                     "CallBackInitializeBillingStore"};
    static constexpr Call<void(Text)> CallBackPeltoSetBillingStore{"LuaPeltoReceive", "CallBackPeltoSetBillingStore"};
    /// The products' or the purchase's data; empty after a failure.
    static constexpr Call<void(Text, Text)> CallBackPeltoGetBillingProduct{"LuaPeltoReceive",
                                                                           "CallBackPeltoGetBillingProduct"};
    static constexpr Call<void(Text, Text)> CallBackPeltoPurcaseProduct{"LuaPeltoReceive",
                                                                        "CallBackPeltoPurcaseProduct"};
    static constexpr Call<void(Text, Text)> CallBackConsumeProduct{"LuaPeltoReceive", "CallBackConsumeProduct"};
    static constexpr Call<void(Text, Texts)> CallBackUnconsumedProducts{"LuaPeltoReceive",
                                                                        "CallBackUnconsumedProducts"};
    static constexpr Call<void(Text)> CallBackForceConsumeAllProducts{"LuaPeltoReceive",
                                                                      "CallBackForceConsumeAllProducts"};
    /// The kind of result comes first here.
    static constexpr Call<void(Text, Text)> CallBackKakao{"LuaPeltoReceive", "CallBackKakao"};

    // ---- Server messages ----

    /// Fills the scripts' "SocketPoolData", then `reset` empties the pools, then the scripts read. What throws
    /// before `reset` leaves the pools for another try.
    static void ReceiveSocketMessage(const MessagePools& pools, const engine::Delegate<void()>& reset);
    /// The same for messages from a file. The caller empties the pools.
    static void ReceiveHttpMessage(const MessagePools& pools) { ReceiveSocketMessage(pools, {}); }

    // ---- Lists for the scripts: these write `count` values from the place `start` on, and leave the rest ----

    static void SetListTableByLen(const ScriptTable&, std::span<const std::int32_t>, int count, int start = 1);
    static void SetListTableByLen(const ScriptTable&, std::span<const std::uint32_t>, int count, int start = 1);
    static void SetListTableByLen(const ScriptTable&, std::span<const float>, int count, int start = 1);
    /// The same from the place 0 on.
    template <class T>
    static void SetArrayTable(const ScriptTable& table, const std::vector<T>& array, int length) {
        SetListTableByLen(table, array, length, 0);
    }
    template <class T>
    static void SetArrayTableAll(const ScriptTable& table, const std::vector<T>& array) {
        SetArrayTable(table, array, static_cast<int>(array.size()));
    }
    /// As texts of eight bytes, lowest first.
    static void SetLongListTable(const ScriptTable&, std::span<const std::int64_t>, int count, int start = 1);
    static void SetStringByteListTableByLen(const ScriptTable&, std::span<const std::string>, int count, int start = 1);
    /// Cut from the buffer by pairs of offset and length.
    static void SetStringByteListTableByLen2(const ScriptTable&, std::string_view buffer,
                                             std::span<const std::int32_t> spans, int count, int start = 1);
    static void SetDicTable(const ScriptTable&, const std::map<std::string, std::string>&);
};

}  // namespace script
