/*
 * Holds the list of classes and members that scripts use and checks the registered bindings
 * against it, and also keeps a generated Lua manual in step with them. Both tests start with
 * RegisterBindings, since the types and the manual come from what it registers. The member test
 * looks up each class by its dotted name, splits its member string into words and tries argument
 * counts from 0 to 9 through Takes. The manual test writes the manual anew, runs it as Lua and
 * compares it with the copy kept among the sources.
 */
#include <cstdlib>
#include <filesystem>
#include <sstream>

#include <gtest/gtest.h>

#include "bindings/script/RegisterBindings.h"
#include "engine/files/File.h"
#include "engine/objects/Type.h"
#include "script/binder/LuaState.h"
#include "script/binder/ScriptManual.h"

namespace bindings {
namespace {

/// What scripts rely on: functions with how many arguments they take, then variables. An object counts as one.
const struct {
    // Members are separated by spaces. "new:0" means exactly no arguments, "F_Connect:2-5" two to
    // five, and a word without a colon only has to exist. Counts are single digits. The compiler
    // joins neighbouring literals without adding anything, so each piece but the last must end in
    // a space: "new:0" glued to "Get:1" would become one word, read as new taking 0 to 1
    // arguments.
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
     "SetLogicCheckCallback:2 Get_MapMask_TransparentMapID:0 OnButtonClickSound:1 GetDirection:1 "
     "StoryUIDestory:1 ExtraPackageResUpdateProgressHandler:4 OnReceiveChangeAccount:1 OnReceiveNetState:1 "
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
    {"luaBridge.load.UIResFacade",
     "StoreResCell:2 GetResId:1 HasResByPath:1-2 IsResLoaded:1 GetNewFindId:1 GetResCell:2 GetBinderByFindId:1 "
     "GetObjByFindId:1 CreateCellByGameObject:2 DestoryStoryObject:1 GetObjByFindIdAndComponentID:2 "
     "GetTextureByFindId:1 LoadByPath:6 LoadByPathWithAutoUid:6 ShapeLoad:3-4 UnloadShapeLoad:2 "
     "MainPanelLoaded:4 AllResLoadComplete:2 Unload:1 DestroyResource:1 DestroyResourcesByUid:1 "
     "ExeDestroyResourcesByUid:2-3 DestroyObject:1 SetItemIcon:7 AddIconTypeAtlas:2 CacheCurrentState:2 "
     "CompareCurrentState:2 new:0 CSHAPE_CALL_ID inst pathDic DelayToUnLoad"},
    {"luaBridge.load.UIShowFacade",
     "CancelAlertClick:0 OpenView DealMaskOrDefaultLayerVisible:3 ReShowView:1-2 GetAllMaxDepth:2 "
     "SetPanelToTopDepth:1 SetChildDepth:2 SetChildDepthByOffset:3 ChangeDepthValue:3 HideView:1 CloseView:1-3 "
     "DestoryComp:2 GetCurMaskState:0 GetMaskChangeState:0 GetUIParentIdByObj:2 SetLayerVisible:3-5 "
     "LayerIsShowInCamera:3-4 GameObjectIsShowInCamera:3 GetLayerMaxDepth:1 GetLayer:2 GetLayerByTf:2 "
     "SetHeadPanelParent:1-3 SetHideLayerEnable:1 GetObjRootPanelDepth:1 SetParentToLayer:3 GetUIParentId:3 "
     "SetParentTran:4-7 HideGameObject:2 SetBoxColliderThrough:3 SetFullScreenColliderMask:3 "
     "RegistFakeCloseUI:2 RemoveFakeCloseUI:2 rootManualWidth:0 rootManualHeight:0 GetUIRootPosition:0 "
     "SetUICameraLocalPosition:3 CanOpAnchors:1 InitRoot:1 SetUseNotchView:0 MoveAnchors:1 ResetAdaptNode:1 "
     "SetRockerVisible:1 UpdateAnchorsWhenFocus:1 ScreenFadeIn:1 ScreenFadeOut:1 ShowGlobalCollider:0 "
     "HideGlobalCollider:0 ResetScreenInitInfo:1 SetDirVisible:2 RemoveAllSingleDirectionAnim:0 "
     "PlaySingleDirectionAnim:2 RemoveSingleDirectionAnim:1 IsPlayingTween:0 PlayMainUIAnim:1 "
     "IsMainUIPlayOut:0 IsAllDefaultUIHide:0 IsAnyDefaultUIHide:0 IsSingleDirectionHide:1 "
     "GetAllHideUIDirection:0 new:0 uirootComponent panelTween screenTween globalCollider leftAdaptNode "
     "rightAdaptNode UpAlert Effect Msg Tip Alert Story MainUI Photograph NpcTalkUI DefaultUI Head "
     "MiracleUIEffect PhotoHide DragDrop HidePool inst LayerDepth"},
    {"luaBridge.utils.UIUtilBridge",
     "new:0 SetUseNotchView:2 SetFitWidthHeight:3 WorldToUILocalPosByGo:5 WorldToUILocalPosRelative:5 "
     "WorldToUILocalPosByGoInHeadPanel:6 GetRelateMousePiont:2 GetRelateMousePiontXYZ:5 "
     "WorldPosToLayoutLocalPos:5 WorldPosToLayoutLocalPosQuick:3 GetScreenWidth:0 GetScreenHeight:0 "
     "GetLeftAdpateAnchor:0 GetRightAdpateAnchor:0 AngleOffset:4 Vector3Rotate:7 IsLocChange:4 "
     "GetMouseWorldPos:0 GetMouseWorldPosXYZ:3 GetMousePosition:0 GetMousePositionXYZ:3 FlyToPosTween:4 "
     "FlyToPosTweenClone:4 FlyToPosTweenArrClone:4 makeGoGray:3-5 makeGoGrayByGO:2-4 ShakeGo:3 "
     "SetLayerVisible:2-4 LayerIsShowInCamera:2-3 GameObjectIsShowInCamera:2 SetLogPlayerID:2 "
     "BindActiveAndChangeParent:4-5 BindActiveSetValue:3 SetPanelOffsetByItem:5 AddUIEffectSortOrderBind:2-3 "
     "UIEffectSortOrderAddChild:4 UIEffectSortOrderUpdateRenderList:2 CalculateTextValidLength:1 "
     "GetPanelInParent:1 SetGuidePanelParent:4-5 SetGuideAutoPositionState:4-5 SetGuideFixedPositionState:2-3 "
     "GetLayerParent:1 SetFunctionGuidePanelParent:2-5 GetBoxCollider2DSize:2 ResetParticleSystem:2 "
     "SetChildsSpriteDepth:3 UIScreenLeft UIScreenRight UIScreenTop UIScreenBottom UIScreenLeftWithNotch "
     "UIScreenRightWithNotch UIScreenNotchWidth Pixel2UI UseNotchView _EditorTestAnchor worldPos"},
    {"luaBridge.UIBridge.PrefabBinderBridge",
     "AddComponent:4 CreateSubComponent:4 FindComponent:6 InstantiateComponent:4-5 DestroyComponent:5-6 "
     "GetComponent:4 IsBinder:2 GetResNameByFatherId:1 HasBinder:1 GetBinderVarCount:2 BindLuaObj:3 "
     "IsCanBindLuaObj:2 BindLuaTableComponentByGO:2 IsBindedLuaTableComponentByGO:1 new:0"},
    {"luaBridge.UIBridge.ComponentBridge",
     "enabled:2 enabledSet:4 isActiveAndEnabled:2 SetColliderEnable:3 IsObjectExist:2 IsComponentExist:2 "
     "IsPrefabBinderExist:2 GetPanelDeepth:2 new:0"},
    {"luaBridge.UIBridge.BoxCollider2DQuickBridge",
     "offset:2 offsetSet:4 size:2 sizeSet:4 OverlapPoint:4 SetThrough:3 new:0"},
    {"luaBridge.UIBridge.GameObjectBridge",
     "SetActiveByFindByPath:2 name:2 GetGameObject:2-3 nameSet:3 activeInHierarchy:2 activeSelf:2 SetActive:3 "
     "SetRuleDepth:3 GetBoundsSize:2 LayerIsShowInCamera:3 new:0"},
    {"luaBridge.UIBridge.GameObjectUtilBridge",
     "GetGameObjectName:2 GetComponentInParentPrefabBinder:4 IsParentCheckSafe:4-5 IsParentLua:4-5 "
     "makeGoGray:3-5 ResetPositionScrollView:2 GetPathLua:2 SetParentToOtherObj:4 CallClickToBtn:3 new:0"},
    {"luaBridge.UIBridge.TransformBridge",
     "ResetTransform:2 RemoveParent:2 SetParentToLayer:3 SetParent:4-5 SetParentActive:2-3 GetPosition:2 "
     "GetPositionXYZ:5 GetRotate:2 GetRotateXYZ:5 GetLocalRotate:2 GetLocalRotateXYZ:5 GetLocalPosition:2 "
     "GetLocalPositionXYZ:5 GetEulerAngles:2 GetEulerAnglesXYZ:5 GetLocalEulerAngles:2 "
     "GetLocalEulerAnglesXYZ:5 GetScale:2 GetScaleXYZ:5 GetLocalScale:2 GetLocalScaleXYZ:5 SetPosition:5 "
     "SetLocalPosition:5 SetRotate:5 SetLocalRotate:5 SetEulerAngles:5 SetLocalEulerAngles:5 SetLocalScale:5 "
     "WorldToLocalMatrixMultiplyPoint3x4:5 WorldToLocalMatrixMultiplyPoint3x4XYZ:5 InverseTransformPoint:5 "
     "InverseTransformPointXYZ:5 TransformPoint:5 TransformPointXYZ:5 "
     "WorldToLocalMatrixMultiplyPoint3x4InHeadPanel:4 WorldToLocalMatrixMultiplyPoint3x4InHeadPanelXYZ:4 new:0"},
    {"luaBridge.joystick.JoystickBridge",
     "GetMoveDir:0 GetCurFingerId:0 TouchDragProcess:4 ClickBegin:4 SetPos:0 ResetIfRelease:1 GetDirXY:0 "
     "GetThumbX:0 GetThumbY:0 IsDraging:0 GetMoveRate:0 new:0"},
    {"luaBridge.UIBridge.UIGridBridge",
     "cellWidth:2 cellWidthSet:3 cellHeight:2 cellHeightSet:3 pivotSet:3 Reposition:2"},
    {"luaBridge.UIBridge.TweenAlphaBridge",
     "GetFrom:2 SetFrom:3 GetTo:2 SetTo:3 GetAlpha:2 SetAlpha:3 GetValue:2 SetValue:3 SetStartToCurrentValue:2 "
     "SetEndToCurrentValue:2 Begin:6"},
    {"luaBridge.UIBridge.MyTreeItemBridge", "GetTreeItemExpand:2 SetMyTreeData:8 GetSelected:2 SetSelected:3"},
    {"luaBridge.UIBridge.UIPlaySoundBridge",
     "volume:2 volumeSet:3 pitch:2 pitchSet:3 OnHover:3 OnPress:3 OnClick:2 OnSelect:3 Play:2"},
    {"luaBridge.UIBridge.UIPanelBridge",
     "showInPanelTool:2 showInPanelToolSet:3 generateNormals:2 generateNormalsSet:3 generateUV2:2 "
     "generateUV2Set:3 widgetsAreStatic:2 widgetsAreStaticSet:3 cullWhileDragging:2 cullWhileDraggingSet:3 "
     "alwaysOnScreen:2 alwaysOnScreenSet:3 anchorOffset:2 anchorOffsetSet:3 softBorderPadding:2 "
     "softBorderPaddingSet:3 startingRenderQueue:2 startingRenderQueueSet:3 drawCallClipRange:2 "
     "drawCallClipRangeSet:6 nextUnusedDepth:0 GetCanBeAnchored:2 GetAlpha:2 SetAlpha:3 depth:2 depthSet:3 "
     "sortingOrder:2 sortingOrderSet:3 width:2 height:2 halfPixelOffset:2 usedForUI:2 clipCount:2 hasClipping:2 "
     "hasCumulativeClipping:2 clipOffset:2 clipOffsetSet:4 baseClipRegion:2 baseClipRegionSet:6 finalClipRegion:2 "
     "clipSoftness:2 clipSoftnessSet:4 GetLocalCorners:2 GetWorldCorners:2 Invalidate:3 CalculateFinalAlpha:3 "
     "SetRect:6 IsVisible:6 IsVisibleWorldPos:5 RebuildAllDrawCalls:2 SetDirty:2 ParentHasChanged:2 SortWidgets:2 "
     "Refresh:2 CalculateConstrainOffset:4 GetViewSize:2 new:0"},
    {"luaBridge.UIBridge.TweenPositionBridge",
     "GetFrom:2 SetFrom:5 GetTo:2 SetTo:5 GetWorldSpace:2 SetWorldSpace:3 GetPosition:2 SetPosition:5 GetValue:2 "
     "SetValue:5 awake:2 SetStartToCurrentValue:2 SetEndToCurrentValue:2 Begin new:0"},
    {"luaBridge.UIBridge.MyReusableGridBridge",
     "SetItemLoadPath:3 SetData:6 DeleteSomeData:3 AddSomeData:3 ScrollTo:3 OnClear:2 DoOnDestroy:2 new:0"},
    {"luaBridge.UIBridge.MyUIScrollViewBridge",
     "SetPixelFix:3 GetPixelFix:2 DoScroll:3 SetDragAmountAndUpdate:4 DoScrollNoActivite:3 DoUpdateScrollbars:2-3 "
     "RegiestGetSection:5 RemoveGetSection:2 GetVerticalBoundPanelRatio:2 StopSpringPanel:2 StartSpringPanel:4 "
     "RemoveSpringPanel:2 new:0"},
    {"luaBridge.UIBridge.UISpriteBridge",
     "spriteName:2 spriteNameSet:3 loadSpriteName:4 setAtlas:4 getAtlasName:2 name:2 nameSet:3 isValid:2 "
     "applyGradient:2 applyGradientSet:3 GetBorder:2 GetPixelSize:2 GetMinWidth:2 GetMinHeight:2 "
     "GetDrawingDimensions:2 GetPremultipliedAlpha:2 MakePixelPerfect:2 setSpriteType:3 getSpriteType:2 "
     "SetIconEquipName:3 SetIconFlowColor ClearIconFlowEffect:2 new:0"},
    {"luaBridge.UIBridge.TweenHeightBridge",
     "GetFrom:2 SetFrom:3 GetTo:2 SetTo:3 GetUpdateTable:2 SetUpdateTable:3 GetValue:2 SetValue:3 "
     "SetStartToCurrentValue:2 SetEndToCurrentValue:2 new:0"},
    {"luaBridge.UIBridge.ChatFaceLabelBridge",
     "SetTxt:3 SetCommonTxt:3 SetIsFaceXReturn:3 GetLineNum:2 Clear:2 Destory:2 CalculateTxtSize:5 GetSize:2 "
     "CalculateSingleLineX:4 StripSymbols:3 new:0"},
    {"luaBridge.UIBridge.UICenterOnChildBridge", "SetEnable:3 Recenter:2 new:0"},
    {"luaBridge.UIBridge.MyUITableBridge",
     "SetData:4 SetIsMoveTween:3 GetIsMoveTween:2 SetItemLoadPath:3 DoRefresh:2 DoPosInteger:2 DoClear:2 "
     "DoOnDestroy:2 Reposition:2 GetTableSize:2 GetXOffset:2 GetYOffset:2 SetHideInactive:3 new:0"},
    {"luaBridge.UIBridge.UIButtonBridge",
     "dragHighlight:2 dragHighlightSet:3 hoverSprite:2 hoverSpriteSet:3 pressedSprite:2 pressedSpriteSet:3 "
     "disabledSprite:2 disabledSpriteSet:3 pixelSnap:2 pixelSnapSet:3 GetIsEnabled:2 SetIsEnabled:3 "
     "normalSprite:2 normalSpriteSet:3 OnDragOver:2 OnDragOut:2 OnClick:2 SetState:4 new:0"},
    {"luaBridge.UIBridge.UIButtonColorBridge",
     "GetIsEnabled:2 SetIsEnabled:3 ResetDefaultColor:2 CacheDefaultColor:2 SetState:4 UpdateColor:3 SetSize:4 "
     "new:0"},
    {"luaBridge.UIBridge.MyUISliderBridge",
     "SetDir:3 GetDir:2 GetGrowTime:2 SetGrowTime:3 SetIsAutoClear:3 GetIsAutoClear:2 SetW1:3 GetW1:2 "
     "DoF_SetValueEx:4 DoF_SetValue:4 GetImgBaseWidth:2 SetImgBaseWidth:3 GetFillVal:2 SetProgressType:3 "
     "GetProgressType:2 SetDecimalDigits:3 GetDecimalDigits:2 SetMaxVal:3 GetMaxVal:2 DoF_SetFullVal:2 "
     "DoF_ClearInfo:2 SetFgSize:4 GetFgSize:2 SetBgSize:4 GetBgSize:2 ClearData:2 new:0"},
    {"luaBridge.UIBridge.MyUIIrregularSliderBridge",
     "SetStageNum:5 F_SetValueEx:3-4 F_SetValue:3-4 GetCurValue:2 new:0"},
    {"luaBridge.UIBridge.UISliderBridge",
     "isColliderEnabled:2 GetSliderValue:2 SetSliderValue:3 GetInverted:2 SetInverted:3 new:0"},
    {"luaBridge.UIBridge.UIToggleBridge",
     "SetGroup:3 GetGroup:2 SetInvertSpriteState:3 GetInvertSpriteState:2 SetStartsActive:3 GetStartsActive:2 "
     "SetInstantTween:3 GetInstantTween:2 SetOptionCanBeNone:3 GetOptionCanBeNone:2 AddEventHandler:3 "
     "RemoveEventHandler:2 GetValue:2 SetValue:3 GetIsColliderEnabled:2 GetIsChecked:2 SetIsChecked:3 Set:3-4 "
     "new:0"},
    {"luaBridge.UIBridge.UIProgressBarBridge",
     "GetNumberOfSteps:2 SetNumberOfSteps:3 RegistonDragFinished:3 RemoveonDragFinished:3 CallonDragFinished:3 "
     "AddEventHandler:3 RemoveEventHandler:3 GetFillDirection:2 SetFillDirection:3 GetValue:2 SetValue:3 "
     "GetAlpha:2 SetAlpha:3 Set:3-4 Start:2 Update:2 ForceUpdate:2 OnPan:4 new:0"},
    {"luaBridge.UIBridge.UITweenerBridge",
     "delay:2 delaySet:3 duration:2 durationSet:3 tweenGroup:2 tweenGroupSet:3 tweenStyleSet:3 ResetToBeginning:2 "
     "Play:2-3 PlayForward:2 PlayReverse:2 AddEventHandler:3 RemoveEventHandler:2 SetStartToCurrentValue:2 "
     "SetEndToCurrentValue:2 GetMethod:2 SetMethod:3 new:0"},
    {"luaBridge.UIBridge.TweenCallbackBridge", "SetOnUpdate:3 new:0"},
    {"luaBridge.UIBridge.MyUIAnimationGroupBridge", "SetUIAnimScaleData PlayUIAnim:3 new:0 __eq:2"},
    {"luaBridge.UIBridge.UIRectBridge",
     "finalAlpha:2 finalAlphaSet:3 isFullyAnchored:2 GetIsAnchoredHorizontally:2 GetIsAnchoredVertically:2 "
     "GetCanBeAnchored:2 isAnchored:2 GetAlpha:2 SetAlpha:3 CalculateFinalAlpha:3 GetLocalCorners:2 "
     "GetWorldCorners:2 Invalidate:3 UpdateAnchors:2 SetScreenRect:6 ResetAnchors:2 ResetAndUpdateAnchors:2 "
     "SetRect:6 ParentHasChanged:2 SetAnchorTransform:3 new:0"},
    {"luaBridge.UIBridge.UITextureBridge",
     "GetPremultipliedAlpha:2 GetBorder:2 SetBorder:6 GetDrawingDimensions:2 fixedAspect:2 setSize:4 GetSize:2 "
     "fixedAspectSet:3 MakePixelPerfect:2 SetMainTextureByPhoto:3 SetMainTexture:5 SetUVRect:6 new:0"},
    {"luaBridge.UIBridge.MyUITabBridge",
     "GetSelectHandler:2 SetSelectHandler:3 GetSelectIndex:2 SetSelectIndex:3-4 ResetNoClick:2 ResetClickOne:2 "
     "ClearIndex:2 InActiveTab:3 SetCurIndexBtnEnable:3 ActiveTab:3 Layout:2 SetTab:5 SetTabContent:5 ClearTab:2 "
     "Destory:2 GetTabIndex:4 SelectTabCallback:2 SetEnableSelect:3 new:0"},
    {"luaBridge.UIBridge.UILabelBridge",
     "finalFontSize:2 GetIsAnchoredHorizontally:2 GetIsAnchoredVertically:2 text:2 textSet:3 defaultFontSize:2 "
     "fontSize:2 fontSizeSet:3 applyGradient:2 applyGradientSet:3 gradientTop:2 gradientTopSet:3 gradientBottom:2 "
     "gradientBottomSet:3 spacingX:2 spacingXSet:3 spacingY:2 spacingYSet:3 useFloatSpacing:2 "
     "useFloatSpacingSet:3 floatSpacingX:2 floatSpacingXSet:3 floatSpacingY:2 floatSpacingYSet:3 "
     "effectiveSpacingY:2 effectiveSpacingX:2 overflowEllipsis:2 overflowEllipsisSet:3 overflowWidth:2 "
     "overflowWidthSet:3 supportEncoding:2 supportEncodingSet:3 multiLine:2 multiLineSet:3 GetLocalCorners:2 "
     "GetWorldCorners:2 GetDrawingDimensions:2 maxLineCount:2 maxLineCountSet:3 effectColor:2 effectColorSet:3 "
     "effectDistance:2 effectDistanceSet:4 quadsPerCharacter:2 processedText:2 printedSize:2 GetLocalSize:2 "
     "printedText:2 MarkAsChanged:2 MakePixelPerfect:2 AssumeNaturalSize:2 GetCharacterIndexAtPositionVec3:6 "
     "GetCharacterIndexAtPositionVec2:5 OnHover:3 GetUrlAtPositionVec3:5 GetUrlAtPositionVec2:4 "
     "GetUrlAtCharacterIndex:3 CalculateOffsetToFit:3 SubstringCalculateOffset:5 SetCurrentProgress:2 "
     "SetCurrentPercent:2 SetCurrentSelection:3 Wrap:4-5 UpdateUIText:2 SetAlignment:3 SetGray:3 overflowMethod:2 "
     "overflowMethodSet:3 effectStyle:2 effectStyleSet:3 new:0"},
    {"luaBridge.UIBridge.EventDelegateBridge",
     "AddEventToFinishedHandler:3 RemoveEventFromFinishedHandler:2 AddEventToChangeHandler:3 "
     "RemoveEventFromChangeHandler:2 AddEventInputChangeHandler:3 RemoveEventInputChangeHandler:2 new:0"},
    {"luaBridge.UIBridge.UIBasicSpriteBridge",
     "fillAmount:2 fillAmountSet:3 InitTempData:0 GetMinWidth:2 GetMinHeight:2 invert:2 invertSet:3 hasBorder:2 "
     "GetPremultipliedAlpha:2 GetPixelSize:2 new:0"},
    {"luaBridge.UIBridge.UISpriteAnimationBridge",
     "frameIndex:2 frameIndexSet:3 useClientData:3 clientSpritePrefix:3 clientLoopStartIndex:3 "
     "clientLoopEndIndex:3 clientLoopIndexDigit:3 frames:2 framesPerSecond:2 framesPerSecondSet:3 namePrefix:2 "
     "namePrefixSet:3 loop:2 loopSet:3 pixelSnapSet:3 isPlaying:2 RebuildSpriteList:2 StrCompAB:2 Play:2 Pause:2 "
     "ResetToBeginning:2 new:0"},
    {"luaBridge.UIBridge.UIAtlasBridge",
     "GetAtlas:2 premultipliedAlpha:2 pixelSize:2 pixelSizeSet:3 GetRandomSprite:3 MarkSpriteListAsChanged:2 "
     "SortAlphabetically:2 GetListOfSprites:2 GetListOfSpritesMatch:3 MarkAsChanged:2 new:0"},
    {"luaBridge.UIBridge.UIFontBridge",
     "texWidth:2 texWidthSet:3 texHeight:2 texHeightSet:3 hasSymbols:2 premultipliedAlphaShader:2 "
     "packedFontShader:2 spriteName:2 spriteNameSet:3 isValid:2 defaultSize:2 defaultSizeSet:3 isDynamic:2 "
     "MarkAsChanged:2 UpdateUVRect:2 AddSymbol:4 RemoveSymbol:3 RenameSymbolBefore:4 UsesSprite:3 new:0"},
    {"luaBridge.UIBridge.UIScrollViewBridge",
     "GetMovement:2 SetMovement:3 GetDragEffect:2 SetDragEffect:3 GetRestrictWithinPanel:2 "
     "SetRestrictWithinPanel:3 GetConstrainOnDrag:2 SetConstrainOnDrag:3 GetDisableDragIfFits:2 "
     "SetDisableDragIfFits:3 GetiOSDragEmulation:2 SetiOSDragEmulation:3 GetSmoothDragStart:2 "
     "SetSmoothDragStart:3 GetScrollWheelFactor:2 SetScrollWheelFactor:3 GetMomentumAmount:2 SetMomentumAmount:3 "
     "GetDampenStrength:2 SetDampenStrength:3 GetShowScrollBars:2 SetShowScrollBars:3 GetCustomMovement:2 "
     "SetCustomMovement:4 GetContentPivot:2 SetContentPivot:3 RegistonDragStarted:3 RemoveonDragStarted:3 "
     "CallonDragStarted:3 RegistonDragFinished:3 RemoveonDragFinished:3 CallonDragFinished:3 "
     "RegistonDragingMoving:3 RemoveonDragingMoving:3 RegistonStoppedMoving:3 RemoveonStoppedMoving:3 "
     "GetIsDragging:2 canMoveHorizontally:2 canMoveVertically:2 shouldMoveHorizontally:2 shouldMoveVertically:2 "
     "CheckScrollbars:2 RestrictWithinBounds:3-5 DisableSpring:2 UpdateScrollbars:2-3 SetDragAmount:5 "
     "InvalidateBounds:2 ResetPosition:2 UpdatePosition:2 OnScrollBar:3 MoveRelative:5 Press:3 Drag:2 Scroll:3 "
     "LateUpdate:2 new:0"},
    {"luaBridge.UIBridge.MyUIScrollBarBridge",
     "SetBtnStep:3 GetBtnStep:2 DoForceUpdate:2 GetValue:2 SetValue:3 SetValueForce:3 GetBarSize:2 SetBarSize:3 "
     "new:0"},
    {"luaBridge.UIBridge.UIScrollBarBridge",
     "GetScrollValue:2 SetScrollValue:3 GetBarSize:2 SetBarSize:3 ForceUpdate:2 new:0"},
    {"luaBridge.UIBridge.UICenterOnSelectBridger", "OnSelect:2 StopSpring:2 new:0"},
    {"luaBridge.UIBridge.MyUIGridBridge",
     "arrangement:2 SetData:4 SetContainer:4 SetIsMoveTween:3 GetIsMoveTween:2 SetJustOneMoveTween:3 "
     "GetJustOneMoveTween:2 SetItemLoadPath:3 DoRefresh:2 DoPosInteger:2 DoClear:2 ClearForRes:3 DoOnDestroy:2 "
     "CallReposition:2 SetMaxPerLine:3 GetMaxPerLine:2 customSetPos:2 customSetPos_set:3 ConstrainWithinPanel:2 "
     "StartHideItem:3 StartMoveItem:6 ResetItemTween:2 new:0"},
    {"luaBridge.UIBridge.MyUIGridExBridge", "SetOnceInitCount:3 DoOnDestroyEx:2 new:0"},
    {"luaBridge.UIBridge.UIWrapContentBridge",
     "SortAlphabetically:2 RegOnInitializeItem:3 UnRegOnInitializeItem:2 new:0"},
    {"luaBridge.UIBridge.MyTreeBridge",
     "SetTitleAndItemName:4 SetData:7 ResetScrollViewPos:2 GetNeedAutoClose:2 SetNeedAutoClose:3 "
     "GetNeedAutoCloseSelectOne:2 SetNeedAutoCloseSelectOne:3 GetNeedParentEvet:2 SetNeedParentEvet:3 new:0"},
    {"luaBridge.UIBridge.TweenRotationBridge", "GetFrom:2 SetFrom:5 GetTo:2 SetTo:5 Begin new:0"},
    {"luaBridge.UIBridge.TweenColorBridge",
     "GetColorFrom:2 SetColorFrom:3 GetColorTo:2 SetColorTo:3 GetSelfColor:2 SetSelfColor:3 GetValue:2 SetValue:3 "
     "SetStartToCurrentValue:2 SetEndToCurrentValue:2 Begin:6 new:0"},
    {"luaBridge.UIBridge.TweenScaleBridge",
     "GetFrom:2 SetFrom:5 GetTo:2 SetTo:5 GetUpdateTableState:2 SetUpdateTableState:3 GetValue:2 SetValue:5 "
     "SetTweenFactor:3 GetScale:2 SetScale:5 SetStartToCurrentValue:2 SetEndToCurrentValue:2 Begin new:0"},
    {"luaBridge.UIBridge.UIPlayAnimationBridge",
     "SetClipName:3 GetClipName:2 SetResetOnPlay:3 GetResetOnPlay:2 SetClearSelection:3 GetClearSelection:2 "
     "AddEventHandler:3 RemoveEventHandler:2 Play:3-4 Sample:3 PlayForward:2 PlayReverse:2 StopAnim:2 "
     "ResumeAnim:3 SetAnimProgress:5 SetLoopEnable:3 new:0"},
    {"luaBridge.UIBridge.UIDragDropItemBridge",
     "AddComponent:7 SetRestriction:3 SetPressAndHoldDelay:3 SetInteractable:3 SetTriggerManual:3 TriggerDrag:2 "
     "SetPressDragDis:3 GetDraggedItemsCount:0 new:0"},
    {"luaBridge.UIBridge.ScreenCaptureBridge",
     "ExecuteCapture DestroyCaptureView:0 SaveFile:0 ExecuteScreenCache:9 ExecuteSetScreenCacheTex:3 "
     "ExecuteDestoryScreenCacheById:1 ExecuteDestoryScreenCache:0 ExecuteShareScreenCache:1 "
     "ExecuteShareScreenCache2:5 ExecuteDestoryShareScreenCache:0 new:0"},
    {"luaBridge.UIBridge.UIEventListenerBridge",
     "new:0 SaveFileToProject:2 parameter:2 parameterSet:3 RegistonSubmit:3 RegistonBeforeClick:3 "
     "RegistonAfterClick:3 RegistonDoubleClick:3 RegistonHover:3 RegistonSelect:3 RegistonScroll:3 "
     "RegistonDragStart:3 RegistonDragOver:3 RegistonDragOut:3 RegistonDragEnd:3 RegistonKey:3 RegistonTooltip:3 "
     "RegistOnPress:3 RemoveonSubmit:3 RemoveonBeforeClick:3 RemoveonAfterClick:3 RemoveonDoubleClick:3 "
     "RemoveonHover:3 RemoveonSelect:3 RemoveonScroll:3 RemoveonDragStart:3 RemoveonDragOver:3 RemoveonDragOut:3 "
     "RemoveonDragEnd:3 RemoveonKey:3 RemoveonTooltip:3 RemoveOnPress:3 RegistonClick:3 RemoveonClick:3 "
     "CallonSubmit:3 CallonClick:3 CallonDoubleClick:3 CallonDragStart:3 CallonDragOver:3 CallonDragOut:3 "
     "CallonDragEnd:3 CallonHover:4 CallonSelect:4 CallonTooltip:4 CallOnPress:4 CallonScroll:4 CallonKey:4 "
     "OnSubmit:2 OnClick:2 OnDoubleClick:2 OnDragStart:2 OnDragOver:2 OnDragOut:2 OnDragEnd:2 OnHover:3 OnPress:3 "
     "OnSelect:3 OnTooltip:3 OnScroll:3 OnDrag:4 OnDrop:3 OnKey:3 Clear:2 setButtonClickFun:1 "
     "CallButtonClickFun:2 lisDic"},
    {"luaBridge.UIBridge.MyRenderItemBridge", "SetAlpha:3"},
    {"luaBridge.UIBridge.UIMaterialBridge",
     "SetTextureOffset:5 SetMainTexOffset:4 SetTex2Offset:4 GetTextureOffset:3 GetMainTexOffset:2 GetTex2Offset:2 "
     "SetMainTexAlpha:3 SetAlphaPropertyBlock:3 SetColor:5 GetColor:4 SetInt:5 GetInt:4 SetFloat:5 GetFloat:4 "
     "SetVector:5 GetVector:4"},
    {"luaBridge.UIBridge.UIInputBridge",
     "GetInputType:2 SetInputType:3 GetOnReturnKey:2 SetOnReturnKey:3 GetKeyboardType:2 SetKeyboardType:3 "
     "GetIsHideInput:2 SetIsHideInput:3 GetIsSelectAllTextOnFocus:2 SetIsSelectAllTextOnFocus:3 GetValidation:2 "
     "SetValidation:3 GetCharacterLimit:2 SetCharacterLimit:3 GetSavedAs:2 SetSavedAs:3 AddSubmitEventHandler:3 "
     "RemoveSubmitEventHandler:3 AddChangeEventHandler:3 RemoveChangeEventHandler:3 GetActiveTextColor:2 "
     "SetActiveTextColor:3 GetCaretColor:2 SetCaretColor:3 GetSelectionColor:2 SetSelectionColor:3 "
     "GetNeedSelRestEncodeState:2 SetNeedSelRestEncodeState:3 GetDefaultText:2 SetDefaultText:3 GetDefaultColor:2 "
     "SetDefaultColor:3 GetIsInputShouldBeHidden:2 GetText:2 GetTextByteLength:2 SetText:3 GetValue:2 SetValue:3 "
     "SetSymbolStr:3 Set:3-4 GetSelected:2 SetSelected:3 GetIsSelected:2 SetIsSelected:3 GetCursorPosition:2 "
     "SetCursorPosition:3 GetSelectionStart:2 SetSelectionStart:3 GetSelectedEnd:2 SetSelectedEnd:3 Validate:3 "
     "Start:2 OnSelect:3 Update:2 OnPress:3 OnDrag:4 Submit:2 UpdateLabel:2 RemoveFocus:2 SaveValue:2 LoadValue:2 "
     "new:0"},
    {"luaBridge.UIBridge.UIRootBridge",
     "manualWidth:2 manualWidthSet:3 manualHeight:2 manualHeightSet:3 minimumHeight:2 minimumHeightSet:3 "
     "maximumHeight:2 maximumHeightSet:3 fitWidth:2 fitWidthSet:3 fitHeight:2 fitHeightSet:3 adjustByDPI:2 "
     "adjustByDPISet:3 shrinkPortraitUI:2 shrinkPortraitUISet:3 activeHeight:2 pixelSizeAdjustment:2 "
     "GetPixelSizeAdjustment:3 UpdateScale:2-3 Broadcast:1 BroadcastParam:2 new:0"},
    {"luaBridge.UIBridge.MyUIDragScrollViewBridge",
     "SetAutoFind:3 GetAutoFind:2 SetStarted:3 GetStarted:2 DoOnPan:4 new:0"},
    {"luaBridge.UIBridge.UIWidgetBridge",
     "autoResizeBoxCollider:2 autoResizeBoxColliderSet:3 hideIfOffScreen:2 hideIfOffScreenSet:3 aspectRatio:2 "
     "aspectRatioSet:3 fillGeometry:2 fillGeometrySet:3 isForceRayHit:2 isForceRayHitSet:3 pivotSet:3 GetPivot:2 "
     "width:2 height:2 widthSet:3 heightSet:3 SetDimensions:4 color:2 SetColor:6 GetAlpha:2 SetAlpha:3 "
     "CalculateFinalAlpha:3 CalculateCumulativeAlpha:3 isVisible:2 hasVertices:2 GetGrayState:2 depth:2 "
     "depthSet:3 raycastDepth:2 SetChildrenDepth:3 AddChildrenDepth:3 GetLocalCorners:2 GetWorldCorners:2 "
     "GetLocalSize:2 localCenter:2 worldCenter:2 GetDrawingDimensions:2 GetBorder:2 SetBorder:3 SetRect:6 "
     "hasBoxCollider:2 ResizeCollider:2 GetMinWidth:2 GetMinHeight:2 UpdateVisibility:4 UpdateTransform:3 "
     "UpdateGeometry:3 Invalidate:3 SetDirty:2 MarkAsChanged:2 RemoveFromPanel:2 CheckLayer:2 ParentHasChanged:2 "
     "MakePixelPerfect:2 new:0"},
    {"luaBridge.UIBridge.PageComponentBridge",
     "GetCurrentPage:2 SetCurrentPage:3 GetTotalPage:2 SetTotalPage:3 GetFrontPage:2 SetFrontPage:3 "
     "GetIsPageLoop:2 SetIsPageLoop:3 GetIsBorderGray:2 SetIsBorderGray:3 PageSetting:5 Start:2 SetHandler:3 "
     "RemoveHandler:3 CallonHandler:3 new:0"},
    {"luaBridge.UIBridge.UIButtonScaleBridge",
     "GetHoverPos:2 SetHoverPos:5 GetPressedPos:2 SetPressedPos:5 GetDuration:2 SetDuration:3 new:0"},
    {"luaBridge.UIBridge.UIPopupListBridge",
     "GetFontSize:2 SetFontSize:3 GetBackgroundSprite:2 SetBackGroundSprite:3 GetHighlightSprite:2 "
     "SetHighlightSprite:3 GetPosition:2 SetPosition:3 GetAlignment:2 SetAlignment:3 GetItems:2 SetItems:3 "
     "GetPadding:2 SetPadding:4 GetTextColor:2 SetTextColor:3 GetBackgroundColor:2 SetBackgroundColor:3 "
     "GetHighlightColor:2 SetHighlightColor:3 GetIsAnimated:2 SetIsAnimated:3 GetIsLocalized:2 SetIsLocalized:3 "
     "GetSeparatePanel:2 SetSeparatePanel:3 GetOverlap:2 SetOverlap:3 GetOpenOn:2 SetOpenOn:3 GetKeepValue:2 "
     "SetKeepValue:3 GetStartingPosition:2 SetStartingPosition:5 AddEventHandler:3 RemoveEventHandler:3 "
     "GetIsOpen:2 GetValue:2 SetValue:3 isColliderEnabled:2 GetSelection:2 SetSelection:3 Clear:2 AddItem:3 "
     "RemoveItem:3 Start:2 OnNavigate:3 Close:2 CloseSelf:2 OnClick:2 OnDoubleClick:2 Show:2 new:0"},
    {"luaBridge.UIBridge.MyMenuListBridge",
     "SetIsAutoCreatePos:3 GetIsAutoCreatePos:2 SetState:3 GetState:2 DoMenuActiveEX:6 DoMenuActive:3 "
     "DoAgainstMenuActive:5 new:0"},
    {"luaBridge.UIBridge.MyTreeTitleItemBridge",
     "GetMyTreeExpand:2 GetHasChild:2 SetHasChild:3 SetData SetTextColor:2 RemoveClick:3 new:0"},
    {"luaBridge.UIBridge.UICameraBridge",
     "evtsGoToColliders:2 evtsGoToCollidersSet:3 evtReceiverMask:2 evtReceiverMaskSet:3 debug:2 debugSet:3 "
     "useMouse:2 useMouseSet:3 useTouch:2 useTouchSet:3 allowMultiTouch:2 allowMultiTouchSet:3 useKeyboard:2 "
     "useKeyboardSet:3 useController:2 useControllerSet:3 stickyTooltip:2 stickyTooltipSet:3 tooltipDelay:2 "
     "tooltipDelaySet:3 longPressTooltip:2 longPressTooltipSet:3 doubleClickInterval:2 doubleClickIntervalSet:3 "
     "mouseDragThreshold:2 mouseDragThresholdSet:3 mouseClickThreshold:2 mouseClickThresholdSet:3 "
     "touchDragThreshold:2 touchDragThresholdSet:3 touchClickThreshold:2 touchClickThresholdSet:3 rangeDistance:2 "
     "rangeDistanceSet:3 horizontalAxisName:2 horizontalAxisNameSet:3 verticalAxisName:2 verticalAxisNameSet:3 "
     "horizontalPanAxisName:2 horizontalPanAxisNameSet:3 verticalPanAxisName:2 verticalPanAxisNameSet:3 "
     "scrollAxisName:2 scrollAxisNameSet:3 commandClick:2 commandClickSet:3 showTooltips:0 showTooltipsSet:1 "
     "ignoreAllEvents:0 ignoreAllEventsSet:1 ignoreControllerInput:0 ignoreControllerInputSet:1 "
     "lastWorldPosition:0 lastWorldPositionSet:3 currentTouchID:0 currentTouchIDSet:1 autoResetLockState:0 "
     "autoResetLockStateSet:1 isDragging:0 isDraggingSet:1 GetAxis:1 RemoveTouch:1 RegistOnScreenResize:1 "
     "RemoveOnScreenResize:1 CallOnScreenResize:0 disableController:0 disableControllerSet:1 lastEventPosition:0 "
     "lastEventPositionSet:2 inputHasFocus:0 RegistOnHover:1 RemoveOnHover:1 CallOnHover:2 isOverUI:0 "
     "uiHasFocus:0 hoveredObject:0 IsHoveredSameObject:2 CountInputSources:0 dragCount:0 _Raycast:3 "
     "EngineCallCameraUpdate:0 ProcessMouse:2 ProcessTouches:2 ProcessOthers:2 ProcessTouch:4 CancelNextTooltip:0 "
     "HideTooltip:0 new:0"},
    {"luaBridge.UIBridge.MyUIButtonBridge",
     "SetExtraSprite:3 SetHoverChange:3 GetHoverChange:2 SetPressChange:3 GetPressChange:2 SetDisabledChange:3 "
     "GetDisabledChange:2 SetHoverBgChange:3 GetHoverBgChange:2 SetPressBgChange:3 GetPressBgChange:2 "
     "SetDisabledBgChange:3 GetDisabledBgChange:2 SetTextColor:3 UpdateDefaultTextColor:3 SetTextHover:3 "
     "GetTextHover:2 SetTextPress:3 GetTextPress:2 SetTextDisabled:3 GetTextDisabled:2 SetTextEffectColorHover:3 "
     "GetTextEffectColorHover:2 SetTextEffectColorPress:3 GetTextEffectColorPress:2 SetTextEffectColorDisabled:3 "
     "GetTextEffectColorDisabled:2 SetTextHoverOffsetX:3 GetTextHoverOffsetX:2 SetTextPressOffsetX:3 "
     "GetTextPressOffsetX:2 SetTextDisabledOffsetX:3 GetTextDisabledOffsetX:2 SetTextHoverOffsetY:3 "
     "GetTextHoverOffsetY:2 SetTextPressOffsetY:3 GetTextPressOffsetY:2 SetTextDisabledOffsetY:3 "
     "GetTextDisabledOffsetY:2 SetTextEffectXHover:3 GetTextEffectXHover:2 SetTextEffectXPress:3 "
     "GetTextEffectXPress:2 SetTextEffectXDisabled:3 GetTextEffectXDisabled:2 SetTextEffectYHover:3 "
     "GetTextEffectYHover:2 SetTextEffectYPress:3 GetTextEffectYPress:2 SetTextEffectYDisabled:3 "
     "GetTextEffectYDisabled:2 SetText:3 SetState:4 new:0"},
    {"luaBridge.UIBridge.MotionSinModelBridge", "SetModelMotionEnabled:3 GetModelMotionEnabled:2 new:0"},
    {"luaBridge.UIBridge.FilterScriptBridge", "SetScaleVal:3 GetScaleVal:2 new:0"},
    {"luaBridge.EngineBridge.CommonBridge",
     "ShowFirstLoading:1-3 HideFirstLoading:1 UnloadFirstLoading:0 ShowLogoMovie:0 UnLoadLogoMovie:0 "
     "ReCheckJinHua:0 PlayFullScreenMovie:1 SkinInit:1 SkinGetResSkinPath:1 GetResSkinPathLocalOrUrl:1 "
     "SkinGetResVersion:1 SkinGetSkinName:0 SkinPlayVideo:3 SendHttpRequest:2-4 SendHttpRequest2:2-5 PostWWW:4 "
     "PostWebRequest:2 PostWebRequestAsync:6 LuaCallCSLoadTextByUrl:2 LoadGainInfoNotice:1 EscapeURL:1 "
     "GetEncodeUrl:1 GetEncodeStr:1 DecompressFromGzip:1 Decode:1 GetMD5:1 SetIsSend2BSD:1 AppedClickStream:1 "
     "AppedClickStreamStr:1 ReportKaoShiKelvane:1 ReportFirstErrorKelvane:1-2 UpdateLoadClientCLog:0 "
     "LongToString:2 LongToNum:2 LongToInt:2 LongToLong:2 ToFillInt:2 GetRoundDouble:1 TryParseDouble:1 IsNaN:1 "
     "GetUTF8Str:1 ReflectCall ReflectCallArgsArr:3 ReflectCallInst ReflectCallInstObj GetSafeArea:0 "
     "GetResolutionRate:0 GetMousePosition:0 GetSystemInfoMemorySize:0 GetFrameCount:0 GetRealtimeSinceStartup:0 "
     "GetNotchHeight:0 SetNotchHeight:1 GetTimeStamp:0 GetDeviceModel:0 GetOperatingSystem:0 LuaCallCSGetGid:0 "
     "GetOpenGLVer:0 get_arch_abi:0 GetLocalFileErrorMes:0 GetSupportFormat:0 GetSupportsRenderTextureFormat:0 "
     "GetBuildConfigContent:0 GetLuaEmmyDebugInfo:0 IsInEditor:0 IsApplicationPlaying:0 IsApplicationEditor:0 "
     "IsApplicationMobile:0 GetIs64:0 GetLocalFileError:0 GetIsLowBrightnessWhenSaveEnergy:0 IsVexelEditor:0 "
     "IS_VEXEL_EDITOR:0 IS_VEXEL_IPHONE:0 isProfileMode:0 IS_VEXEL_ANDROID:0 IsCanDebug:1 ApplicationQuit:0 "
     "SetEffectLOD:1 SetEffectLODConfig:6 RecollectEffectLOD:0 SetSuitCombineCase:1 SetUIMergerCall:1 "
     "SetHDLable:1 SetIsLowBrightnessWhenSaveEnergy:1 SetResUnDelay:1 SetDownLoadSpeed:1 SetEnterMap:0 "
     "LuaDoFile:1 CreateLuaBehaviour:3 CreateLuaBehaviourByParentId:4 LuaCallCSEvent:2 LuaCallCSEventString:2 "
     "LuaCallCSEventInt:2 ClearLuaCache:0 InitData:0 InstanceRecordTick:0 ClearGameRes:0 PreLoadUIResByName:1 "
     "AddPoco:1 new:0 KelvaneGlobalStr"},
    {"luaBridge.UIBridge.UrlLoadTextureBridge",
     "LoadTextureByUrl:1-4 GetTextureWidthByUrl:1 GetTextureHeightByUrl:1 StopLoadCompleteByUrl:1 "
     "StopLoadAndDestoryByUrl:1 SetTextureByUITexturenId:3 new:0"},
};

// Tells whether a call with this many arguments fits at least one overload of a method. The forms
// are a linked list, and the answer joins their ranges: with one form for exactly 2 and another
// for exactly 4, it says yes to 2 and 4 but no to 3. A member listed as "2-4" therefore needs
// forms that cover 3 as well.
bool Takes(const engine::Method* form, int count) {
    // The parameter itself is the cursor. A null start skips the loop, so for a name that is no
    // method the answer is false for every count, and the caller needs no check of its own.
    for (; form; form = form->next) {
        // A method of an object is given the object as an extra first argument, which form->count
        // leaves out. The negated flag adds 1 for it: a non-static form with count 2 takes 3
        // values, and a static one with count 2 takes 2. This is how the numbers in kClasses are
        // counted too.
        const int most = form->count + !form->isStatic;
        // Parameters with defaults can be left out, which lowers the least count but not the
        // highest. A static form with count 5 and 3 defaults takes 2 to 5, the range written as
        // "2-5". For a non-static form with count 1 and 1 default the range is 1 to 2, so the
        // object itself is still required.
        if (count <= most && count >= most - form->defaults) return true;
    }
    // Reached when no overload fits, and also when there was no method to begin with.
    return false;
}

// Fails when the bindings and the kept manual no longer agree, so a change to what scripts can
// call also has to bring a new manual along. The comparison is of the whole text: a member added,
// removed or given other parameters shows up as far as the manual mentions it, and so does a hand
// edit of the kept copy.
TEST(ScriptManual, IsUpToDate) {
    // The test binary can't know where the source tree is, so the path comes in through the
    // environment. getenv answers null when the variable isn't set.
    const char* sources = std::getenv("SOURCES");
    // Running the binary by hand without SOURCES skips the test instead of failing it. The check
    // has to stand before the next line, because building a std::string from a null pointer is
    // undefined behaviour. GTEST_SKIP also returns from the test.
    if (!sources) GTEST_SKIP() << "ctest tells where the sources are";
    // SOURCES is expected without a slash at its end, as the path below starts with one. This is
    // the copy that the new text is compared with, and also the target of the cp command in the
    // failure message.
    const std::string kept = std::string(sources) + "/sample/game/client.lua";
    // Has to run before WriteManual, which takes no arguments and so can only describe what has
    // been registered by then. The other test calls it too, so that each works when run alone.
    // When both run in one process it is called twice and has to bear that.
    RegisterBindings();
    // Kept in a variable because the same text is used three times: run as a script, compared with
    // the kept copy, and written out if they differ.
    const std::string manual = script::WriteManual();
    // A fresh LuaState without AddClasses runs the text, so the manual has to stand on its own and
    // can't lean on the real classes being there. An error thrown here marks the test as failed
    // but doesn't end it, so the comparison below still happens and a new copy can still be
    // written for a look at the broken Lua.
    EXPECT_NO_THROW(script::LuaState().DoString(manual)) << "it has to be Lua";
    // The existence check comes first, and && keeps ReadText from being called on a path that
    // isn't there. A first run without a kept manual therefore goes on to write one and fails with
    // the command to copy it, just as an outdated manual does.
    if (std::filesystem::exists(kept) && engine::File::ReadText(kept) == manual) return;
    // The file goes to the directory the test runs in and not over the kept copy, so a test run
    // never changes the sources. The absolute path makes the cp command in the message work from
    // whatever directory it is typed in.
    const std::string fresh = std::filesystem::absolute("client.lua").string();
    // Has to come before FAIL, which returns from the test at once. Otherwise the message would
    // name a file that was not written.
    engine::File::Write(fresh, manual);
    // The message carries the whole remedy, a cp from the fresh file to the kept one. Before
    // running it, a maintainer should look at the difference: it shows what scripts gain or lose,
    // and a loss may be a mistake in a binding and not in the manual.
    FAIL() << "Scripts can use something else than their manual says. Renew it:\n  cp " << fresh << " " << kept;
}

// Compares in one direction only: what is listed must be bound, but a bound class or member that
// nobody listed passes unnoticed. The list thus works as a promise to scripts, and a new member is
// protected only once it is added there. For counts the check is exact, so letting a listed method
// take one more argument breaks the test until its entry is changed too.
TEST(MembersTest, ScriptsFindAllThatTheyRelyOn) {
    // Fills in the types that Type::Find looks up below and that AddClasses brings into Lua, so it
    // has to precede both.
    RegisterBindings();
    script::LuaState state;
    // Turns the registered types into tables of this Lua state. Without it the lookups in C++
    // would still succeed, but the check from the script side would fail for each class.
    state.AddClasses();
    // The names bind by reference to the two pointers of an entry. Both are plain C strings, which
    // is enough for Find, for the stream and for the messages.
    for (const auto& [name, members] : kClasses) {
        // The full dotted name is the key, for example "luaBridge.utils.LongUtil", and has to be
        // spelled as in the binding, odd spellings included, since scripts use these names as they
        // stand.
        const engine::Type* type = engine::Type::Find(name);
        // ASSERT and not EXPECT, because type is dereferenced for each member. The price is that
        // an unknown class ends the whole test, and the classes after it in the list aren't looked
        // at until its name is found again.
        ASSERT_TRUE(type) << name;
        // The second view of the same class, from the script's side. Lua resolves the dotted name
        // step by step, so for "CCore.Log.LogCatch" CCore and Log have to be tables as well, and
        // the end of the path has to be one too. A type that was registered but not placed under
        // its path would pass Find and be caught here.
        EXPECT_EQ(state.DoString(std::string("return type(") + name + ")"), engine::Value("table")) << name;
        // Splits at any run of whitespace, so double spaces or a space at the end of a member
        // string create no empty words.
        std::istringstream words(members);
        // The word is declared in the loop head and filled anew by each extraction, and the loop
        // ends when the stream has no further word. A class with an empty string would be checked
        // for its existence alone.
        for (std::string word; words >> word;) {
            // Finds the first colon, or npos when the word is a bare name. Both lines that follow
            // depend on which of the two it is.
            const std::size_t colon = word.find(':');
            // With npos as the length, substr returns the whole word, so bare names need no branch
            // here. "GetResId:1" gives "GetResId", and "IsLuajit" stays as it is.
            const std::string member = word.substr(0, colon);
            // Yields the first form of the method, from which Takes follows the overloads, or null
            // if the name belongs to a variable or to nothing. Null is fine for a bare name,
            // provided that one of the lookups below succeeds.
            const engine::Method* method = type->FindMethod(member);
            // A variable can be bound as a field or as a property, and scripts don't see the
            // difference, so the list doesn't tell them apart and either will do. Turning a listed
            // field into a property keeps the test passing. The failure isn't fatal, so one run
            // reports as many lost members as it meets.
            EXPECT_TRUE(method || type->FindField(member) || type->FindProperty(member)) << name << "." << member;
            // Bare names end here: variables, but also functions whose argument counts are left
            // open, such as OpenView in UIShowFacade or the LongUtil functions. A method noted
            // without a count is thus checked for existence and no further, and its parameters can
            // change without this test noticing.
            if (colon == std::string::npos) continue;
            // Reads one digit after the colon and one at the end of the word. In "F_Connect:2-5"
            // the colon is at index 9, so least comes from index 10 and is 2, and most is the
            // final 5. In "new:0" both are the same character, which makes the range 0 to 0. A
            // count of 10 or more can't be written this way: ":12" would be read as 1 to 2.
            const int least = word[colon + 1] - '0', most = word.back() - '0';
            // Tries each count a single digit can express and wants agreement in both directions.
            // For "SetParentTran:4-7" the counts 4 to 7 must be accepted, and 0 to 3 as well as 8
            // and 9 refused, so a default added or dropped by accident is noticed. If a counted
            // name turns out to be a variable, method is null, Takes refuses everything, and the
            // counts within the noted range fail. The message names the class, the word and the
            // count that differed.
            for (int count = 0; count < 10; ++count)
                EXPECT_EQ(Takes(method, count), count >= least && count <= most)
                    << name << "." << word << " with " << count;
        }
    }
}

}  // namespace
}  // namespace bindings
