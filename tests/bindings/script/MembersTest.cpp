#include <sstream>

#include <gtest/gtest.h>

#include "bindings/script/RegisterBindings.h"
#include "engine/base/Type.h"
#include "script/binder/LuaState.h"

namespace bindings {
namespace {

/// What scripts rely on: functions with how many arguments they take, then variables. An object counts as one.
const struct {
    const char *name, *members;
} kClasses[] = {
    {"CCore.Config.BuildConfig",
     "UpdateVersionStr:0 CheckSkeldaLocalIntegrity:0 StaticInit:0 CacheNewResVersion:1 "
     "CacheNewCSVViersion:1 CacheNewCodeViersion:1 CacheNewNatcodeViersion:1 CacheCacheResBVersion:1 "
     "CacheNewSkinViersion:1 CacheNewLuaCodeViersion:1 SetLuaCodeUnPackStatus:1 LoadConfig:1 "
     "GetArgsValue:1 ReplaceNextResUrl:1 ToUrlPath:1 ToFilePath:1 IsAlertJinHua:1 GetMSGFileName:0 "
     "GetDllPath2:0 GetDllPath:0 GetPCJittaDllPath:0 GetPCNatCodeDllPath:0 GetWritePath:0 "
     "GetCurPackResKey:0 GetCurPackKey:0 GetSplitPackageUrlAdd:0 IsLuaCodeUnpack:0 IsAndroid:0 Is64:0 "
     "IsIos:0 IsWindows:0 UseSysdk:0 IsInnerNetWindows:0 IsInnerNetWindowsUseLocalLua:0 IsHuvoGame:0 "
     "IsEditor:0 IsWifi:0 IsRuveVuv:0 ReadVersionConf:0 new:0 DOWNLOAD_NO_ALERT_SIZE csvVersionPrefsKey "
     "MESSAGE_VER MESSAGE_DATA codeVersionPrefsKey natcodeVersionPrefsKey luacodeVersionPrefsKey "
     "luacodeVersionUnpackPrefsKey cachResBKey cachSkinVerKey CachePersistentDataPath isMicroend "
     "isInnerNet showLog uploadLogUrl pcUseLocalLua resZLUrl cdnIpAddressList cdnIpPortList "
     "cdnIpResCatalog is_split_res appVersion appVersionStr oriResVersion fujiaResA fujiaResAKey DoneB "
     "is_gm messageVersion importServerUrl serversUrl rolesUrl loginCheckUrl noticeUrl recommendServer "
     "zones serverVersion internalImportServerUrl internalServersUrl internalRolesUrl "
     "internalLoginCheckUrl internalNoticeUrl sdkType verConfigContent isShowCommunityIcon "
     "isShowCommunityQuestionnaire hw_packageName hw_serviceCode isInnerServer isCloud Korea_PayTidReq "
     "Korea_PayOrder Korea_Push Korea_IsAlpha is3rdParty ios_unpack UseLongByte UseProtoStringByteBuff "
     "BuildArgs versionStr _luaVersion Is64Changed fuhua CdnUrl ZLUrl Pid Gid ClearLuaChacheCase "
     "StartConfigKaoShi StartConfigCeshi InKaoShiTime IOSKaoShi17 LocalIP clickStreamType CSVersion "
     "isNatcpp IsMyMiniGame UseLuaCSArr IosUseCopyAbFile splitePackKey splite_packreskey resVersion csv "
     "codeVersion natcodeVersion cacheResBVersion skinVersion luaVersion Is64Cache"},
    {"Tessark.CommonSystem.Core.Singleton",
     "IsAutoUpdate:2 InitSingleton:1 UnInitSingleton:1 QuestIOData:3 UpdateForCreate:3 SingletonUpdate:3 "
     "UpdateForDestroy:3 WaitForSync:3 PrepareRender:1 OnRestTime:2 OnFrameTimeOut:1 OnCanStartRender:1 "
     "OnEngineQualityLevelChange:2 OnEngineInitedAndProLoadResLoaded:1 OnReSize:3 PauseSingleton:2 "
     "FocusSingleton:2 OnDeviceReCreate:2 OnLowMemoryCallback:1 new:3 s_CurFrameState FrameTimeOutTime "
     "SingletonType SingletonUpdateType"},
    {"luaBridge.EngineBridge.SocketBridge",
     "EnterFrame:0 ResetWriteProtoStreamBuffer:0 setReadMsg:1 SetSocketLogLevel:1 IsConnected:0-1 "
     "IsCreateThread:0-1 F_ConnectState:0-1 F_Connect:2-5 F_Send:1-2 F_Close:1-3 new:0"},
    {"CCore.CsCallLuaMgr",
     "IsInitedTable:0 InitLuaTable:0 GetTrack:0 Setv_ReveiveMsgByte:1 InstF_CloseSocketCon:0 "
     "EventMgrRaiseEvent:1 EventMgrRaiseEventBool:2 EventMgrRaiseEventInt:2 EventMgrRaiseEventString:2 "
     "LuaGlobalinit:0 LuaGlobalSetEngineInit:1 LuaGlobalSetCSVInited:1 LuaGlobalinitComponnent:0 "
     "ShowExit:0 LuaGlobalSetShouldLockMsg:1 LuaGlobalGetShouldLockMsg:0 LuaGlobalAlertMessage:1 "
     "LuaGlobalOnApplicationQuitCheck:0 LuaMemory:0 LuaGC:0 OnQualityLevelChange:1 "
     "LuaOffLineReconnectSetFocus:1 SetPreFocusTimeVal:0 JudgeTimePaddingVal:0 LuaCallCallTimer:2 GetIp:0 "
     "GetPort:0 OnHttpResponse:2 OnHttpError:1 JudgeIsInOtherPackage:1 CsCallHandleMxpMsg:1 SetDicTable:2 "
     "DoLoadTextureCompleteFunc:1 AddPrivateByJson:1 UIShowMgrInstOpenLogin:0 RoleRotateMgrInstRotate:2 "
     "LuaDisplayBridgeManagerInstSaveNullResultData:0 LuaDisplayBridgeManagerInstSavePickResultData:5 "
     "LuaDisplayBridgeManagerInstSavePickResultList:7 LuaCallBackMgrRemoveCallBackLoadComplete:1 "
     "LuaCallBackMgrCallPagehandler:1 LuaCallBackMgrCallOnScreenResizeDic:1 "
     "LuaCallBackMgrCallBoolDelegate:3 LuaCallBackMgrCallOnDragStartNotification:1 "
     "LuaCallBackMgrCallOnDragFinishedNotification:1 UIShowMgrCallControlDestroyById:1 "
     "SetLogicCheckCallback:2 Get_MapMask_TransparentMapID:0 GetDirection:1 StoryUIDestory:1 "
     "ExtraPackageResUpdateProgressHandler:4 OnReceiveChangeAccount:1 OnReceiveNetState:1 "
     "OnReciveWinSDKEntrustEvent:2 OnKeResult:1 OnReceiveAudioState:1 OnBackToGameLogin:0 OnMovieClose:0 "
     "OnWebUrl:1 CallBackPCSdk:3 SendLogin:0 SendData_Get:0 OffLineOpenLoginState:0 AllFirstMeetComplete:0 "
     "LogoMovieOnFinish:0 RoleReShow:0 GetAllPlayerHandles:0 UpdateAnchors:0 GetFightResultKeyByType:1 "
     "GetIsStoryOut:0 GetShieldUIDs:0 CallBackPeltoInitialize:3 CallBackPeltoPersistLogin:4 "
     "CallBackPeltoConnectPlayGameService:1 CallBackPeltoDeepLink:1 CallBackCheckMaintenance:1 "
     "CallBackPeltoGameCenterUserStatusChange:2 CallBackPeltoLogin:4 CallBackPeltoLogout:1 "
     "CallBackPeltoSetBillingStore:1 CallBackPeltoPurcaseProduct:2 CallBackConsumeProduct:2 "
     "CallBackUnconsumedProducts:2 CallBackForceConsumeAllProducts:1 CallBackPeltoGetAccountInfo:2 "
     "CallBackInitializeBillingStore:1 CallBackPeltoDisconnect:1 CallBackPeltoChangePartner:3 "
     "CallBackGetPushNotification:1 CallBackPeltoGetBillingProduct:2 CallBackOnBackPressed:0 "
     "CallBackKakao:2 OpenUpLoadLogView:1 CsCallCustomResLoaded:2 SetListTableByLen:3-4 "
     "SetLongListTable:3-4 SetStringByteListTableByLen:3-4 SetStringByteListTableByLen2:4-5 new:0"},
    {"CCore.Log.CLogLib.CLog",
     "GetLogFiles:0 UploadFiles:2-4 Debug:1 Info:1 InfoNoLog:1 ErrorNoLog:1 InfoU:1 Warn:1 Error:1 "
     "SDebug:1 SInfo:1 SWarn:1 SError:1 Dispose:0 new:0 logger"},
    {"CCore.Config.SplitPackageConst",
     "new:0 PACKAGE_NAME PACKAGE_KEY HTTPS_HOST QuorelCode QuorelURL BSD_URL CLICK_URL IMEI_URL IMEI_KEY "
     "IMEI_GAME_TISHEN VOICE_SERVER_URL VOICE_KEY VOICE_SECRET_KEY UPLOAD_ERRO_URL STRKEY KaoShiEndTime "
     "KaoShiServerVersion IsMiniSplite IsMyMiniGame LOADING_STRING"},
    {"luaBridge.EngineBridge.SystemTimerBridge",
     "SingletonUpdate:3 getTotalTime:0 getDistanceTime:0 getRunTime:0 InitSingleton:1 UnInitSingleton:1 "
     "new:0"},
    {"luaBridge.utils.FileUtilBridge",
     "GetFileMd5:1 GetAllLuaMD5:0 InitAllLuaMD5:0 GetChangedLuaFile:0 EnsureDir:1 CommonPathSpliter:1 "
     "FindFile:2 FindFileLua:3 AppendFile:3 CreateFile:3 ReadFile:1 CombinePath:2 CreateEmptyPath:1 "
     "DeletePath:1 DeletePathAndCurr:1 DeleteFile:1 CopyFileOrDirectory:2 GetTimeUrl:1 ReadAllText:1 "
     "WriteAllText:2 new:0"},
    {"luaBridge.utils.ProtoBridge",
     "WriteOneByte:1 WriteBool:1 WriteShort:1 WriteInt:1 WriteOneByteByUInt:1 WriteFloat:1 "
     "WriteBigString:1 WriteBigStringIntPtr:1 WriteBigStringAsc:1 WriteQelmarLong:2 WriteLong:1 "
     "ReadFloat:0 ReadOneByte:0 ReadShort:0 ReadInt:0 ReadBigString:0 ReadBigStringAsc:0 ReadQelmarLong:0 "
     "new:0"},
    {"luaBridge.utils.LongUtil",
     "LongToULong ULongToLong LongFromHighLow LongToHighLow LongFromNumber LongFromStr ToLongStr "
     "ToLongStrFormat LongToNumber LongAdd LongSub LongSubToNumber LongMul LongDiv LongEqual "
     "ULongFromHighLow ULongToHighLow ULongFromNumber ULongFromStr ToULongStr ToULongStrFormat "
     "ULongToNumber ULongAdd ULongSub ULongSubToNumber ULongMul ULongDiv ULongEqual"},
    {"luaBridge.phonebridge.PhoneHelperBridge",
     "isIos:0 isAndroid:0 isWindows:0 IsEditor:0 GetKQSDKInitStatus:0 RestartApplication:0 Exit:0 "
     "GetBattery:0 GetDeviceId:0 GetDeviceName:0 GetCurNetType:0 GetPhoneBrandVersion:0 GetVersion:0 "
     "GetPackageName:0 GetPackageVersion:0 GetSignalStr:0 GetIMEI:0 GetMSAInfo:0 GetAndroidID:0 "
     "GetPhoneName:0 GetAndroidSdkVersion:0 GetSubMemoryLine:0 GetCurUseMemorySize:0 GetFreeDiskSpace:0 "
     "GetFreeDiskSpaceCommon:0 GetToltalDiskSpace:0 isAutoBrightness:0 getScreenBrightness:0 "
     "setBrightness:1 stopAutoBrightness:0 startAutoBrightness:0 GetSafeAreaBottom:0 GetScreenWidth:1 "
     "GetScreenHeight:1 saveBrightness:1 GetScreenAdapationHeight:1 GetScreenAdapationHeightFromSDK:1 "
     "HasCamera:0 IsCameraCanUse:0 IsHasSomePermission:1 IsHasWriteSettingsPermission:0 "
     "RequestCameraPermission:0 RequestRecordPermission:0 RequestPermission:1 IsHasRecordPermission:0 "
     "OpenPhoneCamrea:0 OpenCamera:0 CopyTextToClipboard:1 showKZWebDialog:1 ShowKZWebDialogByUrl:1 "
     "GetTextFromClipboard:0 InstallApk:1 OpenUrl:1 OpenMovie:1 ShareImageByBitMap:1-3 ReportEvent:4 "
     "CallStaticParm:2 CallStaticParmReturn:1-2 CallStatic:1 CurCallError:0 Login:0 SDKLogout:0 SDKKe:7 "
     "GetUIInit:0 GetGetUICid:0 GetGetUICurCid:0 CallWinSDKInfoValue:4 GetSDKAttributeStrValue:1 new:0 "
     "isFocus"},
    {"luaBridge.phonebridge.PeltoSDKBridge",
     "Initialize:1 PersistLogin:0 Login:1 Logout:2 GetAccountInfo:1 Disconnect:1 ChangePartner:1 "
     "AddPartner:1 OverwritePartner:0 LoadPartner:1 CancelPartner:0 RegistDevice:0 DeleteDevice:0 "
     "RegistTag:1 DeleteTag:1 SetPushNotification:4 UpdatePushNotification:1 GetPushNotification:1 "
     "SetLocalPushNotification:5 CancelLocalPushNotification:1 LocalPushIDList:0 "
     "SetPushWakeUpDurationTime:1 SetBillingStore:1 InitializeBilingStore:1 GetBillingProducts:0 "
     "PurcaseProduct:3 ConsumeProduct:1 UnconsumedProducts:0 ForceConsumeAllProducts:0 ShowCoupon:1 "
     "ShowNotice:0 ShowEvent:0 ShowEventWithOpenOptions:3 ShowCS:0 ShowFAQ:0 ShowBanner:1 ShowPostBox:0 "
     "ShowCommunity:1 ShowOverlayCommunity:1 RegisterDeepLinkHandler:0 CheckMaintenanceInfo:0 "
     "GetPolicyUrl:1 WriteGameLog:3 UploadBinary:2 GetSDKVersion:0 GetAppVersion:0 GetOSType:0 "
     "GetOSVersion:0 GetUUID:0 GetADID:0 GetADIDAsync:0 GetCountryCode:0 GetLanguageCode:0 GetTimezone:0 "
     "GetLocalTime:0 GetClientIP:0 GetDeviceToken:0 GetLastLoginProvider:0 GetModelName:0 "
     "RegisterGameCenterUserStatusChangeHandler:0 ConnectPlayGameService:0 DisconnectPlayGameService:0 "
     "IsConnectedPlayGameService:0 GetPlayGameService:0 DisplayLeaderboard:2 SetAchievement:2 "
     "DisplayAchievements:0 UnlockAchievement:1 IncrementAchievement:2 SubmitLeaderboardScore:2 "
     "LoadAchievements:0 ResetGameCenterAchievements:0 InitInOmbrel:1 ForceCrashExceptionInOmbrel:0 "
     "SetUsernameInOmbrel:1 NetworkReportInOmbrel:4 SetAttributeInOmbrel:2 RemoveAttributeInOmbrel:1 "
     "SendAdjustEvent:1 CallStaticParm:2 new:0"},
    {"stable.LuaArrAccess",
     "ToString:1 OnPin:2 OnGC:1 AutoDetectArch:1 IsValid:1 GetArrayCapacity:1 GetInt:2 SetInt:3 GetUInt:2 "
     "SetUInt:3 GetDouble:2 SetDouble:3 new:0"},
    {"stable.LuaArrAccessAPI", "Init:1 CreateLuaShareAccess:0 PinFunction:2 new:0 IsLuajit"},
    {"luaBridge.EngineBridge.HttpBridge",
     "SingletonUpdate:2 DownloadFile:5 UnPackBytes:3 DownloadByteFile:6 DownloadStringFile:5 new:0"},
    {"luaBridge.utils.SettingBridge", "SetValue:2 ReadValue:1 new:0"},
    {"CCore.Util.FileUtils",
     "LogUnitPath:0 FindFile:2 AppendFile:3 CreateFile:3 EnsureDirectory:1 CopyFile:3 ReadFile:1 "
     "ReadFileToBase64:1 Base64StringToBytes:1 BytesToBase64String:1 CombinePath:2 CreateEmptyPath:1 "
     "DeletePath:1 DeletePathFiles:1 DeletePathAndCurr:1 DeleteFile:1 CopyFileOrDirectory:2 GetTimeUrl:1 "
     "ReName:2 new:0"},
    {"CCore.Log.LogCatch",
     "SetPlayerID:2 SetPlayerName:2 SendLog:2 RequestHttpLog:3 SendPlayerLog:2 IsUpLoad:1 Instance "
     "isHandlerLogNow logEnabled checkLogFrameCount maxFrameLogNum maxFrameLogNumError lastLogStrings "
     "maxSameLogNum sameLogNum _sameLogSetIdx"},
    {"CCore.Config.StartConfig",
     "CompareServerVersion:2 IsKaoShi:0 IsKaoShiDefault:0 InKaoShiTime:0 new:0 codeVersion natcppVersion "
     "csvVersion resVersion luaVersion skinVersion appVersionStr minAppVersion serverVersion content tag "
     "loadedConfig language"},
    {"CCore.Login.LoginBridge",
     "GetLocalIp:0 LoadSavedInfo:1 AppendInfo:2 SaveInfo:2 DeleteFile:1 SetStringPlayerPrefs:2 "
     "GetStringPlayerPrefs:1 ClearAllPrefs:0 new:0"},
    {"CCore.ClickStream.ClickStreamType", "new:0 ToSdkId"},
    {"EditorComponents.BehaviourParams",
     "p_int p_float p_string p_bool p_byte p_vec3 p_color p_go p_uobj p_ints p_floats p_bytes p_vec3s "
     "p_colors p_gos p_uobjs"},
    {"luaBridge.EngineBridge.StringCacheBridge",
     "GetString:1 GetStringFromArr:1 GetStringId:1 AddString:2 AddStringToArr:2 AddStringToId:2 "
     "RemoveString:1 RemoveStringFromArr:1 RemoveStringToId:1 TestStr:1 s_cacheStr s_cacheStrArr "
     "s_cacheStrToId useStringArr"},
    {"CCore.ChatCacheUtil",
     "ClearCache:0 LoadCache:3 AddCache:3 AddChannelCache:4 GetChannelCache:1 DeleteCache:2 EecodeStr:1 "
     "DecodeStr:1 new:0 CacheLineMax CachePath"},
    {"luaBridge.log.BridgeDebuger",
     "Log:2 LogWarning:1 LogEditWarning:1 LogError:1 SetVexelLoggerEnable:1 new:0 EnableLog LOG_MESSAGE"},
    {"luaBridge.UIBridge.PickResultVo", "new:0 type id pos sortValue index"},
    {"luaBridge.phonebridge.PhoneReceiverBridge",
     "setOnReceiveGeTuiCid:1 setOnReceiveLoginData:1 setReceiveCommon:1 new:0"},
};

bool Takes(const engine::Method* form, int count) {
    for (; form; form = form->next) {
        const int most = form->count + !form->isStatic;
        if (count <= most && count >= most - form->defaults) return true;
    }
    return false;
}

TEST(MembersTest, ScriptsFindAllThatTheyRelyOn) {
    RegisterBindings();
    script::LuaState state;
    state.AddClasses();
    for (const auto& [name, members] : kClasses) {
        const engine::Type* type = engine::Type::Find(name);
        ASSERT_TRUE(type) << name;
        EXPECT_EQ(state.DoString(std::string("return type(") + name + ")"), engine::Value("table")) << name;
        std::istringstream words(members);
        for (std::string word; words >> word;) {
            const std::size_t colon = word.find(':');
            const std::string member = word.substr(0, colon);
            const engine::Method* method = type->FindMethod(member);
            EXPECT_TRUE(method || type->FindField(member) || type->FindProperty(member)) << name << "." << member;
            if (colon == std::string::npos) continue;
            const int least = word[colon + 1] - '0', most = word.back() - '0';
            for (int count = 0; count < 10; ++count)
                EXPECT_EQ(Takes(method, count), count >= least && count <= most)
                    << name << "." << word << " with " << count;
        }
    }
}

}  // namespace
}  // namespace bindings
