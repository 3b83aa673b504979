---@meta
--- What scripts may call, written by the client itself: Lua editors complete names from it and check calls.
--- Each class names the file that declares it. Arguments are named after what they are.

---@class Vector2
---@field x number
---@field y number

---@class Vector3 : Vector2
---@field z number

---@class Vector4 : Vector3
---@field w number

---@class Color
---@field r number
---@field g number
---@field b number
---@field a number

---@class Rect
---@field x number
---@field y number
---@field width number
---@field height number

--- A 64-bit value. It can be calculated with and compared.
---@class long

--- A list of the client's. Places count from 0; `for place, value in list do` goes through it.
---@class list<T>: { [integer]: T, Length: integer }

CCore = {}
CCore.ClickStream = {}
CCore.Config = {}
CCore.Log = {}
CCore.Log.CLogLib = {}
CCore.Login = {}
CCore.Util = {}
EditorComponents = {}
Tessark = {}
Tessark.CommonSystem = {}
Tessark.CommonSystem.Core = {}
Tessark.ObjectSystem = {}
Tessark.ObjectSystem.CoreObject = {}
luaBridge = {}
luaBridge.EngineBridge = {}
luaBridge.UIBridge = {}
luaBridge.joystick = {}
luaBridge.load = {}
luaBridge.log = {}
luaBridge.manager = {}
luaBridge.phonebridge = {}
luaBridge.utils = {}
stable = {}

--- src/bindings/client/SettingsBinding.cpp
---@class CCore.ChatCacheUtil
---@field CacheLineMax number
---@field CachePath string
CCore.ChatCacheUtil = {}

function CCore.ChatCacheUtil.ClearCache() end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number number
function CCore.ChatCacheUtil.LoadCache(numberList1, numberList2, number) end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param text string?
function CCore.ChatCacheUtil.AddCache(numberList1, numberList2, text) end

---@param numberList number[]?
---@param number1 number
---@param number2 number
---@param number3 number
function CCore.ChatCacheUtil.AddChannelCache(numberList, number1, number2, number3) end

---@param numberList number[]?
---@return string
function CCore.ChatCacheUtil.GetChannelCache(numberList) end

---@param numberList1 number[]?
---@param numberList2 number[]?
function CCore.ChatCacheUtil.DeleteCache(numberList1, numberList2) end

---@param text string?
---@return string
function CCore.ChatCacheUtil.EecodeStr(text) end

---@param text string?
---@return string
function CCore.ChatCacheUtil.DecodeStr(text) end

---@return CCore.ChatCacheUtil
function CCore.ChatCacheUtil.new() end

--- src/bindings/client/LogCatchBinding.cpp
---@class CCore.ClickStream.ClickStreamType
---@field Step_1 number
---@field Step_000200 number
---@field Step_000403 number
---@field Step_000600 number
---@field Step_000700 number
---@field Step_100000 number
---@field Step_110000 number
---@field Step_110001 number
---@field Step_110100 number
---@field Step_110200 number
---@field Step_110300 number
---@field Step_119999 number
---@field Step_120000 number
---@field Step_120001 number
---@field Step_120100 number
---@field Step_120200 number
---@field Step_120300 number
---@field Step_129999 number
---@field Step_130000 number
---@field Step_130001 number
---@field Step_139999 number
---@field Step_140000 number
---@field Step_140001 number
---@field Step_149999 number
---@field Step_220000 number
---@field Step_220001 number
---@field Step_220100 number
---@field Step_220200 number
---@field Step_220300 number
---@field Step_229999 number
---@field Step_150000 number
---@field Step_150001 number
---@field Step_150100 number
---@field Step_150200 number
---@field Step_150300 number
---@field Step_159999 number
---@field Step_160000 number
---@field Step_160001 number
---@field Step_160100 number
---@field Step_160200 number
---@field Step_160300 number
---@field Step_160400 number
---@field Step_161500 number
---@field Step_161600 number
---@field Step_160700 number
---@field Step_160800 number
---@field Step_161000 number
---@field Step_161100 number
---@field Step_161200 number
---@field Step_161300 number
---@field Step_161400 number
---@field Step_161410 number
---@field Step_161420 number
---@field Step_161430 number
---@field Step_162000 number
---@field Step_162100 number
---@field Step_162200 number
---@field Step_169999 number
---@field Step_170000 number
---@field Step_170001 number
---@field Step_170100 number
---@field Step_170200 number
---@field Step_170300 number
---@field Step_170400 number
---@field Step_170500 number
---@field Step_179999 number
---@field Step_180000 number
---@field Step_180001 number
---@field Step_189999 number
---@field Step_190000 number
---@field Step_190001 number
---@field Step_190100 number
---@field Step_190200 number
---@field Step_190300 number
---@field Step_199999 number
---@field Step_200000 number
---@field Step_200001 number
---@field Step_200100 number
---@field Step_200200 number
---@field Step_209999 number
---@field Step_206001 number
---@field Step_215999 number
---@field Step_210000 number
---@field Step_210001 number
---@field Step_219999 number
---@field Step_1120000 number
---@field Step_1120001 number
---@field Step_1129999 number
---@field Step_1130000 number
---@field Step_1130001 number
---@field Step_1139999 number
---@field Step_1140000 number
---@field Step_1140001 number
---@field Step_1140100 number
---@field Step_1140200 number
---@field Step_1140300 number
---@field Step_1149999 number
---@field Step_1150000 number
---@field Step_1150001 number
---@field Step_1150100 number
---@field Step_1150200 number
---@field Step_1150999 number
---@field Step_1160001 number
---@field Step_1160100 number
---@field Step_1160200 number
---@field Step_1169999 number
---@field Step_260050 number
---@field Step_260000 number
---@field Step_261000 number
---@field Step_262000 number
---@field Step_263000 number
---@field Step_264000 number
---@field Step_267000 number
---@field Step_268000 number
---@field Step_269000 number
---@field Step_270000 number
---@field Step_271000 number
---@field Step_272000 number
---@field Step_273000 number
---@field Step_274000 number
---@field Step_275000 number
---@field Step_276000 number
---@field Step_277000 number
---@field Step_278000 number
---@field ToSdkId table<integer, integer>
CCore.ClickStream.ClickStreamType = {}

---@return CCore.ClickStream.ClickStreamType
function CCore.ClickStream.ClickStreamType.new() end

--- src/bindings/client/BuildConfigBinding.cpp
---@class CCore.Config.BuildConfig
---@field csvVersionPrefsKey string
---@field codeVersionPrefsKey string
---@field natcodeVersionPrefsKey string
---@field luacodeVersionPrefsKey string
---@field luacodeVersionUnpackPrefsKey string
---@field cachResBKey string
---@field cachSkinVerKey string
---@field MESSAGE_VER string
---@field MESSAGE_DATA string
---@field CachePersistentDataPath string
---@field uploadLogUrl string
---@field resZLUrl string
---@field cdnIpResCatalog string
---@field CdnUrl string
---@field appVersion string
---@field appVersionStr string
---@field oriResVersion string
---@field fujiaResAKey string
---@field messageVersion string
---@field importServerUrl string
---@field serversUrl string
---@field rolesUrl string
---@field loginCheckUrl string
---@field noticeUrl string
---@field recommendServer string
---@field zones string
---@field serverVersion string
---@field internalImportServerUrl string
---@field internalServersUrl string
---@field internalRolesUrl string
---@field internalLoginCheckUrl string
---@field internalNoticeUrl string
---@field verConfigContent string
---@field hw_packageName string
---@field hw_serviceCode string
---@field Korea_PayTidReq string
---@field Korea_PayOrder string
---@field Korea_Push string
---@field versionStr string
---@field LocalIP string
---@field splitePackKey string
---@field splite_packreskey string
---@field ZLUrl string
---@field Pid string
---@field Gid string
---@field isMicroend boolean
---@field isInnerNet boolean
---@field isInnerServer boolean
---@field isCloud boolean
---@field is_gm boolean
---@field showLog boolean
---@field is3rdParty boolean
---@field ios_unpack boolean
---@field isNatcpp boolean
---@field is_split_res boolean
---@field fujiaResA boolean
---@field DoneB boolean
---@field fuhua boolean
---@field Is64Changed boolean
---@field isShowCommunityIcon boolean
---@field isShowCommunityQuestionnaire boolean
---@field Korea_IsAlpha boolean
---@field UseLongByte boolean
---@field UseProtoStringByteBuff boolean
---@field UseLuaCSArr boolean
---@field ClearLuaChacheCase boolean
---@field IosUseCopyAbFile boolean
---@field IsMyMiniGame boolean
---@field StartConfigKaoShi boolean
---@field StartConfigCeshi boolean
---@field IOSKaoShi17 boolean
---@field InKaoShiTime boolean
---@field DOWNLOAD_NO_ALERT_SIZE integer
---@field pcUseLocalLua integer
---@field sdkType integer
---@field _luaVersion integer
---@field clickStreamType integer
---@field CSVersion integer
---@field cdnIpAddressList list<string>
---@field cdnIpPortList list<string>
---@field BuildArgs table<string, string>
---@field resVersion integer
---@field csv integer
---@field codeVersion integer
---@field natcodeVersion integer
---@field cacheResBVersion integer
---@field skinVersion integer
---@field luaVersion integer
---@field Is64Cache string
CCore.Config.BuildConfig = {}

---@param number number
function CCore.Config.BuildConfig.CacheNewResVersion(number) end

---@param number number
function CCore.Config.BuildConfig.CacheNewCSVViersion(number) end

---@param number number
function CCore.Config.BuildConfig.CacheNewCodeViersion(number) end

---@param number number
function CCore.Config.BuildConfig.CacheNewNatcodeViersion(number) end

---@param number number
function CCore.Config.BuildConfig.CacheCacheResBVersion(number) end

---@param number number
function CCore.Config.BuildConfig.CacheNewSkinViersion(number) end

---@param number number
function CCore.Config.BuildConfig.CacheNewLuaCodeViersion(number) end

function CCore.Config.BuildConfig.UpdateVersionStr() end

---@param text string?
function CCore.Config.BuildConfig.SetLuaCodeUnPackStatus(text) end

---@return boolean
function CCore.Config.BuildConfig.IsLuaCodeUnpack() end

function CCore.Config.BuildConfig.CheckSkeldaLocalIntegrity() end

---@return list<integer>
function CCore.Config.BuildConfig.ReadVersionConf() end

function CCore.Config.BuildConfig.StaticInit() end

---@param callback function?
function CCore.Config.BuildConfig.LoadConfig(callback) end

---@param text string?
---@return string
function CCore.Config.BuildConfig.GetArgsValue(text) end

---@return string
function CCore.Config.BuildConfig.GetMSGFileName() end

---@return string
function CCore.Config.BuildConfig.GetDllPath() end

---@return string
function CCore.Config.BuildConfig.GetDllPath2() end

---@return string
function CCore.Config.BuildConfig.GetPCJittaDllPath() end

---@return string
function CCore.Config.BuildConfig.GetPCNatCodeDllPath() end

---@return string
function CCore.Config.BuildConfig.GetWritePath() end

---@param text string?
---@return string
function CCore.Config.BuildConfig.ReplaceNextResUrl(text) end

---@param text string?
---@return string
function CCore.Config.BuildConfig.ToUrlPath(text) end

---@param text string?
---@return string
function CCore.Config.BuildConfig.ToFilePath(text) end

---@return boolean
function CCore.Config.BuildConfig.IsAndroid() end

---@return boolean
function CCore.Config.BuildConfig.IsIos() end

---@return boolean
function CCore.Config.BuildConfig.IsWindows() end

---@return boolean
function CCore.Config.BuildConfig.IsEditor() end

---@return boolean
function CCore.Config.BuildConfig.Is64() end

---@return boolean
function CCore.Config.BuildConfig.UseSysdk() end

---@return boolean
function CCore.Config.BuildConfig.IsInnerNetWindows() end

---@return boolean
function CCore.Config.BuildConfig.IsInnerNetWindowsUseLocalLua() end

---@return boolean
function CCore.Config.BuildConfig.IsHuvoGame() end

---@return boolean
function CCore.Config.BuildConfig.IsWifi() end

---@param number number
---@return boolean
function CCore.Config.BuildConfig.IsAlertJinHua(number) end

---@return boolean
function CCore.Config.BuildConfig.IsRuveVuv() end

---@return string
function CCore.Config.BuildConfig.GetCurPackResKey() end

---@return string
function CCore.Config.BuildConfig.GetCurPackKey() end

---@return string
function CCore.Config.BuildConfig.GetSplitPackageUrlAdd() end

---@return CCore.Config.BuildConfig
function CCore.Config.BuildConfig.new() end

--- src/bindings/client/SplitPackageBinding.cpp
---@class CCore.Config.SplitPackageConst
---@field PACKAGE_NAME string
---@field PACKAGE_KEY string
---@field HTTPS_HOST string
---@field QuorelCode string
---@field QuorelURL string
---@field BSD_URL string
---@field CLICK_URL string
---@field IMEI_URL string
---@field IMEI_KEY string
---@field IMEI_GAME_TISHEN string
---@field VOICE_SERVER_URL string
---@field VOICE_KEY string
---@field VOICE_SECRET_KEY string
---@field UPLOAD_ERRO_URL string
---@field KaoShiServerVersion string
---@field IsMyMiniGame number
---@field STRKEY integer
---@field KaoShiEndTime number
---@field IsMiniSplite boolean
---@field LOADING_STRING list<string>
CCore.Config.SplitPackageConst = {}

---@return CCore.Config.SplitPackageConst
function CCore.Config.SplitPackageConst.new() end

--- src/bindings/client/StartBinding.cpp
---@class CCore.Config.StartConfig
---@field codeVersion integer
---@field natcppVersion integer
---@field csvVersion integer
---@field resVersion integer
---@field luaVersion integer
---@field skinVersion integer
---@field appVersionStr string
---@field minAppVersion string
---@field serverVersion string
---@field content string
---@field language string
---@field tag integer
---@field loadedConfig boolean
CCore.Config.StartConfig = {}

---@param text1 string?
---@param text2 string?
---@return boolean
function CCore.Config.StartConfig.CompareServerVersion(text1, text2) end

---@return boolean
function CCore.Config.StartConfig.IsKaoShi() end

---@return boolean
function CCore.Config.StartConfig.IsKaoShiDefault() end

---@return boolean
function CCore.Config.StartConfig.InKaoShiTime() end

---@return CCore.Config.StartConfig
function CCore.Config.StartConfig.new() end

--- src/bindings/script/CallManagerBinding.cpp
---@class CCore.CsCallLuaMgr
CCore.CsCallLuaMgr = {}

---@return boolean
function CCore.CsCallLuaMgr.IsInitedTable() end

function CCore.CsCallLuaMgr.InitLuaTable() end

---@return string
function CCore.CsCallLuaMgr.GetTrack() end

---@param number number
function CCore.CsCallLuaMgr.Setv_ReveiveMsgByte(number) end

function CCore.CsCallLuaMgr.InstF_CloseSocketCon() end

---@param text string?
function CCore.CsCallLuaMgr.EventMgrRaiseEvent(text) end

---@param text string?
---@param on boolean
function CCore.CsCallLuaMgr.EventMgrRaiseEventBool(text, on) end

---@param text string?
---@param number number
function CCore.CsCallLuaMgr.EventMgrRaiseEventInt(text, number) end

---@param text1 string?
---@param text2 string?
function CCore.CsCallLuaMgr.EventMgrRaiseEventString(text1, text2) end

function CCore.CsCallLuaMgr.LuaGlobalinit() end

---@param on boolean
function CCore.CsCallLuaMgr.LuaGlobalSetEngineInit(on) end

---@param on boolean
function CCore.CsCallLuaMgr.LuaGlobalSetCSVInited(on) end

function CCore.CsCallLuaMgr.LuaGlobalinitComponnent() end

function CCore.CsCallLuaMgr.ShowExit() end

---@param on boolean
function CCore.CsCallLuaMgr.LuaGlobalSetShouldLockMsg(on) end

---@return boolean
function CCore.CsCallLuaMgr.LuaGlobalGetShouldLockMsg() end

---@param text string?
function CCore.CsCallLuaMgr.LuaGlobalAlertMessage(text) end

---@return boolean
function CCore.CsCallLuaMgr.LuaGlobalOnApplicationQuitCheck() end

---@return integer
function CCore.CsCallLuaMgr.LuaMemory() end

function CCore.CsCallLuaMgr.LuaGC() end

---@param number number
function CCore.CsCallLuaMgr.OnQualityLevelChange(number) end

---@param on boolean
function CCore.CsCallLuaMgr.LuaOffLineReconnectSetFocus(on) end

function CCore.CsCallLuaMgr.SetPreFocusTimeVal() end

function CCore.CsCallLuaMgr.JudgeTimePaddingVal() end

---@param number1 number
---@param number2 number
function CCore.CsCallLuaMgr.LuaCallCallTimer(number1, number2) end

---@return string
function CCore.CsCallLuaMgr.GetIp() end

---@return integer
function CCore.CsCallLuaMgr.GetPort() end

---@param number number
---@param text string?
function CCore.CsCallLuaMgr.OnHttpResponse(number, text) end

---@param number number
function CCore.CsCallLuaMgr.OnHttpError(number) end

---@param text string?
---@return string
function CCore.CsCallLuaMgr.JudgeIsInOtherPackage(text) end

---@param text string?
function CCore.CsCallLuaMgr.CsCallHandleMxpMsg(text) end

---@param values1 table?
---@param values2 table<string, string>?
function CCore.CsCallLuaMgr.SetDicTable(values1, values2) end

---@param values table?
---@param value any
---@param number1 number
---@param number2? number
function CCore.CsCallLuaMgr.SetListTableByLen(values, value, number1, number2) end

---@param values table?
---@param idList long|number[]?
---@param number1 number
---@param number2? number
function CCore.CsCallLuaMgr.SetLongListTable(values, idList, number1, number2) end

---@param values table?
---@param textList string[]?
---@param number1 number
---@param number2? number
function CCore.CsCallLuaMgr.SetStringByteListTableByLen(values, textList, number1, number2) end

---@param values table?
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number1 number
---@param number2? number
function CCore.CsCallLuaMgr.SetStringByteListTableByLen2(values, numberList1, numberList2, number1, number2) end

---@param text string?
function CCore.CsCallLuaMgr.DoLoadTextureCompleteFunc(text) end

---@param text string?
function CCore.CsCallLuaMgr.AddPrivateByJson(text) end

function CCore.CsCallLuaMgr.UIShowMgrInstOpenLogin() end

---@param number1 number
---@param number2 number
function CCore.CsCallLuaMgr.RoleRotateMgrInstRotate(number1, number2) end

function CCore.CsCallLuaMgr.LuaDisplayBridgeManagerInstSaveNullResultData() end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param numberList3 number[]?
---@param numberList4 number[]?
---@param numberList5 number[]?
---@param numberList6 number[]?
---@param numberList7 number[]?
function CCore.CsCallLuaMgr.LuaDisplayBridgeManagerInstSavePickResultList(numberList1, numberList2, numberList3, numberList4, numberList5, numberList6, numberList7) end

---@param number number
function CCore.CsCallLuaMgr.LuaCallBackMgrRemoveCallBackLoadComplete(number) end

---@param number number
function CCore.CsCallLuaMgr.LuaCallBackMgrCallPagehandler(number) end

---@param numberList number[]?
function CCore.CsCallLuaMgr.LuaCallBackMgrCallOnScreenResizeDic(numberList) end

---@param number1 number
---@param number2 number
---@param on boolean
function CCore.CsCallLuaMgr.LuaCallBackMgrCallBoolDelegate(number1, number2, on) end

---@param number number
function CCore.CsCallLuaMgr.LuaCallBackMgrCallOnDragStartNotification(number) end

---@param number number
function CCore.CsCallLuaMgr.LuaCallBackMgrCallOnDragFinishedNotification(number) end

---@param number number
function CCore.CsCallLuaMgr.UIShowMgrCallControlDestroyById(number) end

---@param number1 number
---@param number2 number
---@return boolean
function CCore.CsCallLuaMgr.SetLogicCheckCallback(number1, number2) end

---@return list<integer>
function CCore.CsCallLuaMgr.Get_MapMask_TransparentMapID() end

---@param number number
---@return number
function CCore.CsCallLuaMgr.GetDirection(number) end

---@param number number
function CCore.CsCallLuaMgr.StoryUIDestory(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function CCore.CsCallLuaMgr.ExtraPackageResUpdateProgressHandler(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param vector3 Vector3
---@param number3 number
---@param number4 number
function CCore.CsCallLuaMgr.LuaDisplayBridgeManagerInstSavePickResultData(number1, number2, vector3, number3, number4) end

---@param text string?
---@param numberList number[]?
function CCore.CsCallLuaMgr.CsCallCustomResLoaded(text, numberList) end

---@param uiButton Tessark.CommonSystem.UICommon.Interaction.UIButton?
function CCore.CsCallLuaMgr.OnButtonClickSound(uiButton) end

---@param text string?
function CCore.CsCallLuaMgr.OnReceiveChangeAccount(text) end

---@param number number
function CCore.CsCallLuaMgr.OnReceiveNetState(number) end

---@param text1 string?
---@param text2 string?
function CCore.CsCallLuaMgr.OnReciveWinSDKEntrustEvent(text1, text2) end

---@param text string?
function CCore.CsCallLuaMgr.OnKeResult(text) end

---@param text string?
function CCore.CsCallLuaMgr.OnReceiveAudioState(text) end

function CCore.CsCallLuaMgr.OnBackToGameLogin() end

function CCore.CsCallLuaMgr.OnMovieClose() end

---@param text string?
function CCore.CsCallLuaMgr.OnWebUrl(text) end

---@param text1 string?
---@param number number
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackPCSdk(text1, number, text2) end

function CCore.CsCallLuaMgr.SendLogin() end

---@return list<string>
function CCore.CsCallLuaMgr.SendData_Get() end

function CCore.CsCallLuaMgr.OffLineOpenLoginState() end

function CCore.CsCallLuaMgr.AllFirstMeetComplete() end

function CCore.CsCallLuaMgr.LogoMovieOnFinish() end

function CCore.CsCallLuaMgr.RoleReShow() end

---@return list<integer>
function CCore.CsCallLuaMgr.GetAllPlayerHandles() end

function CCore.CsCallLuaMgr.UpdateAnchors() end

---@param text string?
---@return integer
function CCore.CsCallLuaMgr.GetFightResultKeyByType(text) end

---@return boolean
function CCore.CsCallLuaMgr.GetIsStoryOut() end

---@return list<integer>
function CCore.CsCallLuaMgr.GetShieldUIDs() end

---@param text1 string?
---@param on boolean
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackPeltoInitialize(text1, on, text2) end

---@param text1 string?
---@param on boolean
---@param number number
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackPeltoPersistLogin(text1, on, number, text2) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackPeltoConnectPlayGameService(text) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackPeltoDeepLink(text) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackCheckMaintenance(text) end

---@param text string?
---@param on boolean
function CCore.CsCallLuaMgr.CallBackPeltoGameCenterUserStatusChange(text, on) end

---@param text1 string?
---@param on boolean
---@param number number
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackPeltoLogin(text1, on, number, text2) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackPeltoLogout(text) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackPeltoSetBillingStore(text) end

---@param text1 string?
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackPeltoPurcaseProduct(text1, text2) end

---@param text1 string?
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackConsumeProduct(text1, text2) end

---@param text string?
---@param textList string[]?
function CCore.CsCallLuaMgr.CallBackUnconsumedProducts(text, textList) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackForceConsumeAllProducts(text) end

---@param text string?
---@param on boolean
function CCore.CsCallLuaMgr.CallBackPeltoGetAccountInfo(text, on) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackInitializeBillingStore(text) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackPeltoDisconnect(text) end

---@param text string?
---@param on boolean
---@param number number
function CCore.CsCallLuaMgr.CallBackPeltoChangePartner(text, on, number) end

---@param text string?
function CCore.CsCallLuaMgr.CallBackGetPushNotification(text) end

---@param text1 string?
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackPeltoGetBillingProduct(text1, text2) end

function CCore.CsCallLuaMgr.CallBackOnBackPressed() end

---@param text1 string?
---@param text2 string?
function CCore.CsCallLuaMgr.CallBackKakao(text1, text2) end

---@param textList string[]?
function CCore.CsCallLuaMgr.OpenUpLoadLogView(textList) end

---@return CCore.CsCallLuaMgr
function CCore.CsCallLuaMgr.new() end

---@class CCore.Drag.DragInfo : Record
---@field pressObject Node
---@field target Node
---@field rect Vector4
---@field idx integer
---@field callbackId integer
---@field dragingCallbackId integer

---@class CCore.Drag.RoleRotateInfo : Record
---@field pressObject Node
---@field idx integer

---@class CCore.Drag.RoundRotateInfo : Record
---@field pressObject Node
---@field target Node
---@field radius number
---@field top boolean
---@field idx integer
---@field callbackId integer
---@field startCallbackId integer
---@field endCallbackId integer

--- src/bindings/client/LogsBinding.cpp
---@class CCore.Log.CLogLib.CLog
---@field logger CCore.Log.CLogLib.CLogger
CCore.Log.CLogLib.CLog = {}

---@param text string?
function CCore.Log.CLogLib.CLog.Debug(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.Info(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.Warn(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.Error(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.SDebug(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.SInfo(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.SWarn(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.SError(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.InfoU(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.InfoNoLog(text) end

---@param text string?
function CCore.Log.CLogLib.CLog.ErrorNoLog(text) end

---@return list<CCore.Log.CLogLib.LogFile>
function CCore.Log.CLogLib.CLog.GetLogFiles() end

---@param text1 string?
---@param text2 string?
---@param callback1? function?
---@param callback2? function?
---@return CCore.Log.CLogLib.LogUpload
function CCore.Log.CLogLib.CLog.UploadFiles(text1, text2, callback1, callback2) end

function CCore.Log.CLogLib.CLog.Dispose() end

---@return CCore.Log.CLogLib.CLog
function CCore.Log.CLogLib.CLog.new() end

--- src/bindings/client/LogsBinding.cpp
---@class CCore.Log.CLogLib.CLogger
CCore.Log.CLogLib.CLogger = {}

--- src/bindings/client/LogsBinding.cpp
---@class CCore.Log.CLogLib.LogFile
---@field FullName string
---@field Name string
---@field Length number
CCore.Log.CLogLib.LogFile = {}

---@return string
function CCore.Log.CLogLib.LogFile:ToString() end

--- src/bindings/client/LogsBinding.cpp
---@class CCore.Log.CLogLib.LogUpload
CCore.Log.CLogLib.LogUpload = {}

---@return boolean
function CCore.Log.CLogLib.LogUpload:Resume() end

--- src/bindings/client/LogCatchBinding.cpp
---@class CCore.Log.HttpBack
CCore.Log.HttpBack = {}

---@return boolean
function CCore.Log.HttpBack:Resume() end

--- src/bindings/client/LogCatchBinding.cpp
---@class CCore.Log.LogCatch : Component
---@field checkLogFrameCount integer
---@field maxFrameLogNum integer
---@field maxFrameLogNumError integer
---@field lastLogStrings list<string>
---@field maxSameLogNum integer
---@field sameLogNum integer
---@field _sameLogSetIdx integer
---@field Instance CCore.Log.LogCatch
---@field isHandlerLogNow boolean
---@field logEnabled boolean
CCore.Log.LogCatch = {}

---@param text string?
function CCore.Log.LogCatch:SetPlayerID(text) end

---@param text string?
function CCore.Log.LogCatch:SetPlayerName(text) end

---@param text string?
function CCore.Log.LogCatch:SendLog(text) end

---@param text1 string?
---@param text2 string?
function CCore.Log.LogCatch:RequestHttpLog(text1, text2) end

---@param text string?
function CCore.Log.LogCatch:SendPlayerLog(text) end

---@return boolean
function CCore.Log.LogCatch:IsUpLoad() end

---@param webRequest WebRequest?
---@param text string?
---@return CCore.Log.HttpBack
function CCore.Log.LogCatch.OnHttpBack(webRequest, text) end

--- src/bindings/client/StartBinding.cpp
---@class CCore.Login.LoginBridge
CCore.Login.LoginBridge = {}

---@return string
function CCore.Login.LoginBridge.GetLocalIp() end

---@param text string?
---@return string
function CCore.Login.LoginBridge.LoadSavedInfo(text) end

---@param text1 string?
---@param text2 string?
function CCore.Login.LoginBridge.AppendInfo(text1, text2) end

---@param text1 string?
---@param text2 string?
function CCore.Login.LoginBridge.SaveInfo(text1, text2) end

---@param text string?
function CCore.Login.LoginBridge.DeleteFile(text) end

---@param text1 string?
---@param text2 string?
function CCore.Login.LoginBridge.SetStringPlayerPrefs(text1, text2) end

---@param text string?
---@return string
function CCore.Login.LoginBridge.GetStringPlayerPrefs(text) end

function CCore.Login.LoginBridge.ClearAllPrefs() end

---@return CCore.Login.LoginBridge
function CCore.Login.LoginBridge.new() end

--- src/bindings/manager/WorldBinding.cpp
---@class CCore.LostHpBridgeManager
---@field _instance CCore.LostHpBridgeManager
---@field Ins CCore.LostHpBridgeManager
CCore.LostHpBridgeManager = {}

---@param number number
---@return boolean
function CCore.LostHpBridgeManager.SetFlowEffect(number) end

---@return CCore.LostHpBridgeManager
function CCore.LostHpBridgeManager.new() end

---@class CCore.PrefabBinder.PrefabBinder : Tessark.CommonSystem.UICommon.StreamDataBehaviour
---@field Variables list<CCore.PrefabBinder.PrefabVariable>

---@class CCore.PrefabBinder.PrefabVariable : Tessark.CommonSystem.UICommon.UI.UIDataObject
---@field Id integer
---@field Alias string
---@field gObj Node
---@field gObjId integer
---@field TypeName string
---@field LuaTypeName string

--- src/bindings/client/FilesBinding.cpp
---@class CCore.Util.FileUtils
CCore.Util.FileUtils = {}

---@param text1 string?
---@param text2 string?
---@return list<string>
function CCore.Util.FileUtils.FindFile(text1, text2) end

---@param text string?
---@return list<integer>
function CCore.Util.FileUtils.ReadFile(text) end

---@param text1 string?
---@param text2 string?
---@param numberList number[]?
---@return boolean
function CCore.Util.FileUtils.CreateFile(text1, text2, numberList) end

---@param text1 string?
---@param text2 string?
---@param numberList number[]?
---@return boolean
function CCore.Util.FileUtils.AppendFile(text1, text2, numberList) end

---@param text1 string?
---@param text2 string?
---@return string
function CCore.Util.FileUtils.CombinePath(text1, text2) end

---@param text string?
function CCore.Util.FileUtils.DeleteFile(text) end

---@param text1 string?
---@param text2 string?
function CCore.Util.FileUtils.CopyFileOrDirectory(text1, text2) end

---@param text string?
---@return string
function CCore.Util.FileUtils.GetTimeUrl(text) end

---@return CCore.Util.FileUtils
function CCore.Util.FileUtils.new() end

function CCore.Util.FileUtils.LogUnitPath() end

---@param text string?
---@return boolean
function CCore.Util.FileUtils.EnsureDirectory(text) end

---@param text1 string?
---@param text2 string?
---@param on boolean
---@return boolean
function CCore.Util.FileUtils.CopyFile(text1, text2, on) end

---@param text string?
---@return string
function CCore.Util.FileUtils.ReadFileToBase64(text) end

---@param text string?
---@return list<integer>
function CCore.Util.FileUtils.Base64StringToBytes(text) end

---@param numberList number[]?
---@return string
function CCore.Util.FileUtils.BytesToBase64String(numberList) end

---@param text string?
function CCore.Util.FileUtils.CreateEmptyPath(text) end

---@param text string?
function CCore.Util.FileUtils.DeletePath(text) end

---@param text string?
function CCore.Util.FileUtils.DeletePathFiles(text) end

---@param text string?
function CCore.Util.FileUtils.DeletePathAndCurr(text) end

---@param text1 string?
---@param text2 string?
function CCore.Util.FileUtils.ReName(text1, text2) end

---@class Camera : Component
---@field depth number
---@field cullingMask integer
---@field clearFlags integer
---@field background Color
---@field orthographic boolean
---@field orthographicSize number
---@field fieldOfView number
---@field nearClipPlane number
---@field farClipPlane number
---@field layerCullDistances list<number>
---@field rect Rect
---@field seesFog boolean
---@field allowHDR boolean
---@field allowMSAA boolean
---@field useOcclusionCulling boolean
---@field cameraType integer
---@field depthTextureMode integer
---@field eventMask integer
---@field renderingPath integer
---@field targetDisplay integer
---@field transparencySortMode integer
---@field targetTexture RenderTexture
---@field targetDepth RenderTexture

do
---@class Component : Object
---@field enabled boolean
local object = {}

---@param on boolean
function object:SetEnabled(on) end
end

--- src/bindings/script/BehaviourParams.cpp
---@class EditorComponents.BehaviourParams : Component
---@field p_int integer
---@field p_float number
---@field p_string string
---@field p_bool boolean
---@field p_byte integer
---@field p_vec3 Vector3
---@field p_color Color
---@field p_go Node
---@field p_uobj Object
---@field p_ints list<integer>
---@field p_floats list<number>
---@field p_bytes list<integer>
---@field p_vec3s list<Vector3>
---@field p_colors list<Color>
---@field p_gos list<Node>
---@field p_uobjs list<Object>
EditorComponents.BehaviourParams = {}

---@class Material : Object

do
---@class Node : Object
---@field tag string
---@field layer integer
local object = {}

---@param on boolean
function object:SetActive(on) end
end

do
---@class Object
---@field name string
local object = {}

---@return integer
function object:GetInstanceID() end
end

---@class Record

---@class RenderTexture : Texture

---@class Sprite : Object
---@field texture Texture2D
---@field rect Rect
---@field border Vector4

--- src/bindings/script/ServicesBinding.cpp
---@class Tessark.CommonSystem.Core.RenderDevice
Tessark.CommonSystem.Core.RenderDevice = {}

--- src/bindings/script/ServicesBinding.cpp
---@class Tessark.CommonSystem.Core.Singleton : Record
---@field s_CurFrameState integer
---@field FrameTimeOutTime number
---@field SingletonType integer
---@field SingletonUpdateType integer
Tessark.CommonSystem.Core.Singleton = {}

---@param on boolean
---@return boolean
function Tessark.CommonSystem.Core.Singleton:IsAutoUpdate(on) end

function Tessark.CommonSystem.Core.Singleton:InitSingleton() end

function Tessark.CommonSystem.Core.Singleton:UnInitSingleton() end

---@param number1 number
---@param number2 number
function Tessark.CommonSystem.Core.Singleton:QuestIOData(number1, number2) end

---@param number1 number
---@param number2 number
function Tessark.CommonSystem.Core.Singleton:UpdateForCreate(number1, number2) end

---@param number1 number
---@param number2 number
function Tessark.CommonSystem.Core.Singleton:SingletonUpdate(number1, number2) end

---@param number1 number
---@param number2 number
function Tessark.CommonSystem.Core.Singleton:UpdateForDestroy(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function Tessark.CommonSystem.Core.Singleton:WaitForSync(number1, number2) end

function Tessark.CommonSystem.Core.Singleton:PrepareRender() end

---@param number number
function Tessark.CommonSystem.Core.Singleton:OnRestTime(number) end

function Tessark.CommonSystem.Core.Singleton:OnFrameTimeOut() end

function Tessark.CommonSystem.Core.Singleton:OnCanStartRender() end

---@param number number
function Tessark.CommonSystem.Core.Singleton:OnEngineQualityLevelChange(number) end

function Tessark.CommonSystem.Core.Singleton:OnEngineInitedAndProLoadResLoaded() end

---@param number1 number
---@param number2 number
function Tessark.CommonSystem.Core.Singleton:OnReSize(number1, number2) end

---@param on boolean
function Tessark.CommonSystem.Core.Singleton:PauseSingleton(on) end

---@param on boolean
function Tessark.CommonSystem.Core.Singleton:FocusSingleton(on) end

---@param renderDevice Tessark.CommonSystem.Core.RenderDevice?
function Tessark.CommonSystem.Core.Singleton:OnDeviceReCreate(renderDevice) end

function Tessark.CommonSystem.Core.Singleton:OnLowMemoryCallback() end

---@param on boolean
---@param number1 number
---@param number2 number
---@return Tessark.CommonSystem.Core.Singleton
function Tessark.CommonSystem.Core.Singleton.new(on, number1, number2) end

---@class Tessark.CommonSystem.Core.TrackedObject : Record
---@field hideFlags integer

---@class Tessark.CommonSystem.Pool.PooledObject : Tessark.CommonSystem.Core.TrackedObject

do
---@class Tessark.CommonSystem.UICommon.Interaction.UIButton : Tessark.CommonSystem.UICommon.Interaction.UIButtonColor
---@field dragHighlight boolean
---@field hoverSprite string
---@field pressedSprite string
---@field disabledSprite string
---@field hoverSprite2D Sprite
---@field pressedSprite2D Sprite
---@field disabledSprite2D Sprite
---@field pixelSnap boolean
---@field onClick list<Tessark.CommonSystem.UICommon.Internal.EventDelegate>
local object = {}

function object:OnClick() end
end

do
---@class Tessark.CommonSystem.UICommon.Interaction.UIButtonColor : Tessark.CommonSystem.UICommon.Internal.UIWidgetContainer
---@field tweenTarget Node
---@field hover Color
---@field hoverGray boolean
---@field pressed Color
---@field pressGray boolean
---@field disabledColor Color
---@field disabledGray boolean
---@field duration number
---@field mNormalGray boolean
local object = {}

function object:CacheDefaultColor() end

function object:ResetDefaultColor() end

---@param on boolean
function object:OnHover(on) end

---@param on boolean
function object:OnPress(on) end

function object:OnDragOver() end

function object:OnDragOut() end
end

---@class Tessark.CommonSystem.UICommon.Internal.EventDelegate : Tessark.CommonSystem.UICommon.UI.UIDataObject
---@field TargetIdTsk integer
---@field mTarget Tessark.CommonSystem.UICommon.StreamDataBehaviour
---@field mMethodName string
---@field mParameters list<Tessark.CommonSystem.UICommon.Internal.UIParameter>
---@field m_userID integer
---@field oneShot boolean
---@field mRawDelegate boolean
---@field mCached boolean

---@class Tessark.CommonSystem.UICommon.Internal.PanelBase : Tessark.CommonSystem.UICommon.Internal.UIRect
---@field widgetsAreStatic boolean

---@class Tessark.CommonSystem.UICommon.Internal.UIParameter : Tessark.CommonSystem.UICommon.UI.UIDataObject
---@field obj Object
---@field field string
---@field mValue any

do
---@class Tessark.CommonSystem.UICommon.Internal.UIRect : Tessark.CommonSystem.UICommon.StreamDataBehaviour
---@field mAnchorType integer
---@field leftAnchor Tessark.CommonSystem.UICommon.UI.AnchorPoint
---@field rightAnchor Tessark.CommonSystem.UICommon.UI.AnchorPoint
---@field bottomAnchor Tessark.CommonSystem.UICommon.UI.AnchorPoint
---@field topAnchor Tessark.CommonSystem.UICommon.UI.AnchorPoint
---@field updateAnchors integer
---@field finalAlpha number
---@field mChanged boolean
local object = {}

---@return number
function object:GetAlpha() end

---@param number number
function object:SetAlpha(number) end

function object:ParentHasChanged() end

function object:ResetAnchors() end

function object:UpdateAnchors() end

function object:ResetAndUpdateAnchors() end

function object:UpdateWindowsAnchors() end
end

---@class Tessark.CommonSystem.UICommon.Internal.UIWidgetContainer : Tessark.CommonSystem.UICommon.StreamDataBehaviour

---@class Tessark.CommonSystem.UICommon.StreamDataBehaviour : Component

---@class Tessark.CommonSystem.UICommon.UI.AnchorPoint : Tessark.CommonSystem.UICommon.UI.UIDataObject
---@field TargetIdTsk integer
---@field target Transform
---@field relative number
---@field absolute integer
---@field rect Tessark.CommonSystem.UICommon.Internal.UIRect
---@field targetCam Camera

---@class Tessark.CommonSystem.UICommon.UI.UIAtlas : Tessark.CommonSystem.UICommon.StreamDataBehaviour
---@field material Material
---@field nMatId integer
---@field mSprites list<Tessark.CommonSystem.UICommon.UI.UISpriteData>
---@field mPixelSize number
---@field mReplacement Tessark.CommonSystem.UICommon.UI.UIAtlas
---@field mCoordinates integer
---@field sprites list<Tessark.CommonSystem.UICommon.UI.UIAtlasSprite>

---@class Tessark.CommonSystem.UICommon.UI.UIAtlasSprite : Tessark.CommonSystem.UICommon.UI.UIDataObject
---@field name string
---@field outer Rect
---@field inner Rect
---@field rotated boolean
---@field paddingLeft number
---@field paddingRight number
---@field paddingTop number
---@field paddingBottom number

---@class Tessark.CommonSystem.UICommon.UI.UIDataObject : Tessark.CommonSystem.Core.TrackedObject

do
---@class Tessark.CommonSystem.UICommon.UI.UIPanel : Tessark.CommonSystem.UICommon.Internal.PanelBase
---@field showInPanelTool boolean
---@field generateNormals boolean
---@field generateUV2 boolean
---@field shadowMode integer
---@field cullWhileDragging boolean
---@field alwaysOnScreen boolean
---@field anchorOffset boolean
---@field softBorderPadding boolean
---@field updateDCTransform boolean
---@field renderQueue integer
---@field startingRenderQueue integer
---@field mClipTexture Texture
---@field mAlpha number
---@field mClipping integer
---@field mClipRange Vector4
---@field mClipSoftness Vector2
---@field mDepth integer
---@field mSortingOrder integer
---@field mClipOffset Vector2
---@field drawCallClipRange Vector4
---@field mRebuild boolean
local object = {}

function object:RebuildAllDrawCalls() end

function object:SetDirty() end

function object:Refresh() end
end

---@class Tessark.CommonSystem.UICommon.UI.UIRoot : Tessark.CommonSystem.UICommon.StreamDataBehaviour
---@field scalingStyle integer
---@field manualWidth integer
---@field manualHeight integer
---@field minimumHeight integer
---@field maximumHeight integer
---@field fitWidth boolean
---@field fitHeight boolean
---@field adjustByDPI boolean
---@field shrinkPortraitUI boolean

---@class Tessark.CommonSystem.UICommon.UI.UISpriteData : Tessark.CommonSystem.UICommon.UI.UIDataObject
---@field name string
---@field spriteName string
---@field x integer
---@field y integer
---@field width integer
---@field height integer
---@field borderLeft integer
---@field borderRight integer
---@field borderTop integer
---@field borderBottom integer
---@field paddingLeft integer
---@field paddingRight integer
---@field paddingTop integer
---@field paddingBottom integer

---@class Tessark.ElementCombineSystem.ElementCombineParam : Tessark.CommonSystem.Pool.PooledObject

--- src/bindings/manager/DisplayBinding.cpp
---@class Tessark.ObjectSystem.CoreObject.DisplayObject : Tessark.CommonSystem.Core.TrackedObject
Tessark.ObjectSystem.CoreObject.DisplayObject = {}

--- src/bindings/manager/WorldBinding.cpp
---@class Tessark.ObjectSystem.CoreObject.EmptyDisplayObject : Tessark.CommonSystem.Core.TrackedObject
Tessark.ObjectSystem.CoreObject.EmptyDisplayObject = {}

---@class Texture : Object
---@field filterMode integer
---@field wrapMode integer
---@field anisoLevel integer

---@class Texture2D : Texture

---@class Transform : Component
---@field localPosition Vector3
---@field localRotation Vector4
---@field localScale Vector3

---@class WebRequest : Record

--- src/bindings/common/CommonBridge.cpp
---@class luaBridge.EngineBridge.CommonBridge
---@field KelvaneGlobalStr string
luaBridge.EngineBridge.CommonBridge = {}

---@return luaBridge.EngineBridge.CommonBridge
function luaBridge.EngineBridge.CommonBridge.new() end

---@param number number
---@param text string?
---@param on1? boolean
---@param on2? boolean
function luaBridge.EngineBridge.CommonBridge.SendHttpRequest(number, text, on1, on2) end

---@param number number
---@param text string?
---@param on1? boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.EngineBridge.CommonBridge.SendHttpRequest2(number, text, on1, on2, on3) end

---@param text string?
---@param number number
---@param textList1 string[]?
---@param textList2 string[]?
function luaBridge.EngineBridge.CommonBridge.PostWWW(text, number, textList1, textList2) end

---@param text1 string?
---@param text2 string?
function luaBridge.EngineBridge.CommonBridge.PostWebRequest(text1, text2) end

---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param text4 string?
---@param text5 string?
---@param number number
function luaBridge.EngineBridge.CommonBridge.PostWebRequestAsync(text1, text2, text3, text4, text5, number) end

---@param text string?
---@param number number
function luaBridge.EngineBridge.CommonBridge.LuaCallCSLoadTextByUrl(text, number) end

---@param number number
function luaBridge.EngineBridge.CommonBridge.LoadGainInfoNotice(number) end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.SetIsSend2BSD(on) end

---@param number number
function luaBridge.EngineBridge.CommonBridge.AppedClickStream(number) end

---@param text string?
function luaBridge.EngineBridge.CommonBridge.AppedClickStreamStr(text) end

---@param text string?
function luaBridge.EngineBridge.CommonBridge.ReportKaoShiKelvane(text) end

---@param text string?
---@param number? number
function luaBridge.EngineBridge.CommonBridge.ReportFirstErrorKelvane(text, number) end

function luaBridge.EngineBridge.CommonBridge.UpdateLoadClientCLog() end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.EscapeURL(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.GetEncodeUrl(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.GetEncodeStr(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.GetMD5(text) end

---@param text string?
---@return list<integer>
function luaBridge.EngineBridge.CommonBridge.DecompressFromGzip(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.Decode(text) end

---@param text1 string?
---@param text2 string?
---@param ... any
---@return any
function luaBridge.EngineBridge.CommonBridge.ReflectCall(text1, text2, ...) end

---@param text1 string?
---@param text2 string?
---@param valueList any[]?
---@return any
function luaBridge.EngineBridge.CommonBridge.ReflectCallArgsArr(text1, text2, valueList) end

---@param text1 string?
---@param text2 string?
---@param valueList any[]?
---@param text3 string?
---@param ... any
---@return any
function luaBridge.EngineBridge.CommonBridge.ReflectCallInst(text1, text2, valueList, text3, ...) end

---@param value any
---@param text string?
---@param ... any
---@return any
function luaBridge.EngineBridge.CommonBridge.ReflectCallInstObj(value, text, ...) end

---@param text string?
---@param on? boolean
---@param number? number
function luaBridge.EngineBridge.CommonBridge.ShowFirstLoading(text, on, number) end

---@param number number
function luaBridge.EngineBridge.CommonBridge.HideFirstLoading(number) end

function luaBridge.EngineBridge.CommonBridge.UnloadFirstLoading() end

function luaBridge.EngineBridge.CommonBridge.ShowLogoMovie() end

function luaBridge.EngineBridge.CommonBridge.UnLoadLogoMovie() end

---@param text string?
function luaBridge.EngineBridge.CommonBridge.PlayFullScreenMovie(text) end

function luaBridge.EngineBridge.CommonBridge.ReCheckJinHua() end

---@param text string?
function luaBridge.EngineBridge.CommonBridge.SkinInit(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.SkinGetResSkinPath(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.GetResSkinPathLocalOrUrl(text) end

---@param text string?
---@return integer
function luaBridge.EngineBridge.CommonBridge.SkinGetResVersion(text) end

---@return string
function luaBridge.EngineBridge.CommonBridge.SkinGetSkinName() end

---@param number1 number
---@param number2 number
---@param text string?
---@return boolean
function luaBridge.EngineBridge.CommonBridge.SkinPlayVideo(number1, number2, text) end

---@param text string?
function luaBridge.EngineBridge.CommonBridge.LuaDoFile(text) end

---@param text1 string?
---@param text2 string?
---@param values table?
function luaBridge.EngineBridge.CommonBridge.CreateLuaBehaviour(text1, text2, values) end

---@param number1 number
---@param number2 number
---@param text string?
---@param values table?
function luaBridge.EngineBridge.CommonBridge.CreateLuaBehaviourByParentId(number1, number2, text, values) end

---@param text string?
function luaBridge.EngineBridge.CommonBridge.PreLoadUIResByName(text) end

function luaBridge.EngineBridge.CommonBridge.InitData() end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.AddPoco(on) end

function luaBridge.EngineBridge.CommonBridge.ClearLuaCache() end

function luaBridge.EngineBridge.CommonBridge.ClearGameRes() end

function luaBridge.EngineBridge.CommonBridge.ApplicationQuit() end

---@return list<integer>
function luaBridge.EngineBridge.CommonBridge.GetSafeArea() end

---@return number
function luaBridge.EngineBridge.CommonBridge.GetResolutionRate() end

---@param number number
function luaBridge.EngineBridge.CommonBridge.SetNotchHeight(number) end

---@return number
function luaBridge.EngineBridge.CommonBridge.GetNotchHeight() end

---@return integer
function luaBridge.EngineBridge.CommonBridge.GetSystemInfoMemorySize() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetDeviceModel() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetOperatingSystem() end

---@return list<number>
function luaBridge.EngineBridge.CommonBridge.GetMousePosition() end

---@return number
function luaBridge.EngineBridge.CommonBridge.GetRealtimeSinceStartup() end

---@return integer
function luaBridge.EngineBridge.CommonBridge.GetFrameCount() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetTimeStamp() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetOpenGLVer() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetSupportFormat() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetSupportsRenderTextureFormat() end

---@return string
function luaBridge.EngineBridge.CommonBridge.get_arch_abi() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.GetIs64() end

---@return string
function luaBridge.EngineBridge.CommonBridge.LuaCallCSGetGid() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.GetLocalFileError() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetLocalFileErrorMes() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetBuildConfigContent() end

---@return string
function luaBridge.EngineBridge.CommonBridge.GetLuaEmmyDebugInfo() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsInEditor() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsApplicationEditor() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsApplicationPlaying() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsApplicationMobile() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IS_VEXEL_ANDROID() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IS_VEXEL_EDITOR() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IS_VEXEL_IPHONE() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsVexelEditor() end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.isProfileMode() end

---@param number number
---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsCanDebug(number) end

---@param number number
---@return number
function luaBridge.EngineBridge.CommonBridge.GetRoundDouble(number) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.EngineBridge.CommonBridge.ToFillInt(number1, number2) end

---@param text string?
---@return boolean
function luaBridge.EngineBridge.CommonBridge.TryParseDouble(text) end

---@param text string?
---@return string
function luaBridge.EngineBridge.CommonBridge.GetUTF8Str(text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.EngineBridge.CommonBridge.LongToString(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.EngineBridge.CommonBridge.LongToNum(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.EngineBridge.CommonBridge.LongToInt(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.EngineBridge.CommonBridge.LongToLong(number1, number2) end

---@param number number
---@return boolean
function luaBridge.EngineBridge.CommonBridge.IsNaN(number) end

function luaBridge.EngineBridge.CommonBridge.SetEnterMap() end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.SetIsLowBrightnessWhenSaveEnergy(on) end

---@return boolean
function luaBridge.EngineBridge.CommonBridge.GetIsLowBrightnessWhenSaveEnergy() end

---@param number number
function luaBridge.EngineBridge.CommonBridge.SetDownLoadSpeed(number) end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.SetUIMergerCall(on) end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.SetHDLable(on) end

---@param number number
function luaBridge.EngineBridge.CommonBridge.SetResUnDelay(number) end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.SetDuWuAstartCase(on) end

---@param on boolean
function luaBridge.EngineBridge.CommonBridge.SetSuitCombineCase(on) end

---@param number number
function luaBridge.EngineBridge.CommonBridge.SetEffectLOD(number) end

---@param on boolean
---@param number1 number
---@param number2 number
---@param number3 number
---@param numberList1 number[]?
---@param numberList2 number[]?
function luaBridge.EngineBridge.CommonBridge.SetEffectLODConfig(on, number1, number2, number3, numberList1, numberList2) end

---@param number number
function luaBridge.EngineBridge.CommonBridge.UpdateBillBoardCamera(number) end

function luaBridge.EngineBridge.CommonBridge.RecollectEffectLOD() end

---@param text string?
---@param value any
function luaBridge.EngineBridge.CommonBridge.LuaCallCSEvent(text, value) end

---@param text string?
---@param value any
function luaBridge.EngineBridge.CommonBridge.LuaCallCSEventString(text, value) end

---@param text string?
---@param number number
function luaBridge.EngineBridge.CommonBridge.LuaCallCSEventInt(text, number) end

function luaBridge.EngineBridge.CommonBridge.InitTestUtil() end

function luaBridge.EngineBridge.CommonBridge.InstanceRecordTick() end

function luaBridge.EngineBridge.CommonBridge.InstanceRecordLog() end

--- src/bindings/engine/EngineBridgeBinding.cpp
---@class luaBridge.EngineBridge.EngineBridgeManager
luaBridge.EngineBridge.EngineBridgeManager = {}

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.EngineBridge.EngineBridgeManager.GoToMap(number1, number2, number3, number4) end

function luaBridge.EngineBridge.EngineBridgeManager.UnloadCurrentScene() end

---@param on boolean
---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetLoadProgress(on) end

---@param number number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.HasResourceBySceneId(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return list<Vector3>
function luaBridge.EngineBridge.EngineBridgeManager.GetPath(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.GetLimitedAStarPath(number1, number2, number3, number4, number5) end

---@param on? boolean
function luaBridge.EngineBridge.EngineBridgeManager.UseLogicCheck(on) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.UseDynamicBlock(number) end

function luaBridge.EngineBridge.EngineBridgeManager.ClearDynamicBlock() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.ConnectedWithBlockLevel(number1, number2, number3, number4, number5) end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetLastArrivalX() end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetLastArrivalY() end

function luaBridge.EngineBridge.EngineBridgeManager.ToggleDrawBlock() end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetVIPObject(number) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.SetMousePos(number1, number2, number3) end

---@return Vector3
function luaBridge.EngineBridge.EngineBridgeManager.GetMousePos() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@return list<Vector3>
function luaBridge.EngineBridge.EngineBridgeManager.Go(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param vector3List Vector3[]?
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.GotoPath(number1, vector3List, number2, number3) end

---@param number number
---@return list<Vector3>
function luaBridge.EngineBridge.EngineBridgeManager.GetMovePath(number) end

---@param number1 number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number2 number
---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.CreateEmptyDisplayObject(number1, numberList1, numberList2, number2) end

---@param number number
---@return Tessark.ObjectSystem.CoreObject.EmptyDisplayObject
function luaBridge.EngineBridge.EngineBridgeManager.GetEmptyDisplayObject(number) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.DeleteEmptyDisplayObject(number) end

---@param number number
---@param on boolean
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.IsDisplayReallyShow(number, on) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.ForceShowDisplay(number) end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.DisplayObjectTskNums() end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetDefaultShadowHeight(number) end

---@param on boolean
---@param vector4 Vector4
function luaBridge.EngineBridge.EngineBridgeManager.SetShadowInfo(on, vector4) end

---@param on boolean
function luaBridge.EngineBridge.EngineBridgeManager.SetDisplayAutoUnShield(on) end

---@param on boolean
function luaBridge.EngineBridge.EngineBridgeManager.SetDisplayUseShieldStrategy(on) end

---@param number number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.HasResource(number) end

---@param text string?
---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetResIDByAttachName(text) end

---@param text string?
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.HasAttachName(text) end

---@param text string?
---@param on? boolean
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.HasResourceByPath(text, on) end

---@param number number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.HasResourceByDisplayID(number) end

---@param text string?
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.CheckSound(text) end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param numberList3 number[]?
---@param on? boolean
---@param textList? string[]?
function luaBridge.EngineBridge.EngineBridgeManager.PreLoadResource(numberList1, numberList2, numberList3, on, textList) end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param numberList3 number[]?
function luaBridge.EngineBridge.EngineBridgeManager.UnLockResource(numberList1, numberList2, numberList3) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetPreLoadProgress() end

---@param number1 number
---@param number2 number
function luaBridge.EngineBridge.EngineBridgeManager.StartExtraUpdate(number1, number2) end

---@return string
function luaBridge.EngineBridge.EngineBridgeManager.PauseExtraUpdate() end

---@return string
function luaBridge.EngineBridge.EngineBridgeManager.RestartExtraUpdate() end

---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.ExtraPackageIsDone() end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetExtraPackageSize() end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetCurrDownExtraPackageSize() end

function luaBridge.EngineBridge.EngineBridgeManager.CloseRender() end

function luaBridge.EngineBridge.EngineBridgeManager.OpenRender() end

---@param number number
---@return Vector3
function luaBridge.EngineBridge.EngineBridgeManager.GetCameraRotation(number) end

---@param number number
---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetCameraFar(number) end

---@param number1 number
---@param number2 number
function luaBridge.EngineBridge.EngineBridgeManager.SetCameraFar(number1, number2) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetFov(number) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetCameraLookAtDistance(number) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetCameraLookAtDistance() end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetCameraLookAtAngle(number) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetCameraLookAtAngle() end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetCameraRotateAngle(number) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetCameraRotateAngle() end

---@param numberList number[]?
function luaBridge.EngineBridge.EngineBridgeManager.SetCameraBias(numberList) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetLookAtHeightBias(number) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetLookAtHeightBias() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.SetLookAtPosBias(number1, number2, number3) end

---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetLookAtPosBias(unused1, unused2, unused3) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetScreenWidth() end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetScreenHeight() end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.EngineBridge.EngineBridgeManager.GetScreenSize(number1, number2) end

---@param number number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.HasElementAnimationInfo(number) end

---@param number number
---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetElementAttackTime(number) end

---@param number number
---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetElementAnim(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.EngineBridge.EngineBridgeManager.CanCreateElement(number1, number2, number3) end

---@param numberList number[]?
---@param on? boolean
---@param number? number
function luaBridge.EngineBridge.EngineBridgeManager.PreLoadElementsResource(numberList, on, number) end

---@return string
function luaBridge.EngineBridge.EngineBridgeManager.GetElementUseInfoString() end

function luaBridge.EngineBridge.EngineBridgeManager.ClearAllElementCombine() end

---@param number number
---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetElementMinBlankTime(number) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetGameQuality(number) end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetGameQuality() end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.GetDeviceLevel() end

---@return integer
function luaBridge.EngineBridge.EngineBridgeManager.MaxShowComplexObjectNums() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.SetMaxShowComplexObjectNum(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.SetMaxSameTimeElementCombineNums(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.SetMaxSameTimeCreatedEleNums(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.EngineBridge.EngineBridgeManager.SetMaxTrailBehaviour(number1, number2, number3) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.SetInstObjectLimit(number) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.Debug_SetMaxShowComplexObjectNum(number) end

---@param number number
function luaBridge.EngineBridge.EngineBridgeManager.Debug_SetMaxShowElementNums(number) end

---@param on boolean
function luaBridge.EngineBridge.EngineBridgeManager.Debug_SetCacheModel(on) end

---@param on boolean
function luaBridge.EngineBridge.EngineBridgeManager.Debug_SetCacheEffect(on) end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetTime() end

---@return number
function luaBridge.EngineBridge.EngineBridgeManager.GetFps() end

---@return string
function luaBridge.EngineBridge.EngineBridgeManager.GetSystemInfo() end

---@param text string?
function luaBridge.EngineBridge.EngineBridgeManager.BeginSample(text) end

function luaBridge.EngineBridge.EngineBridgeManager.EndSample() end

function luaBridge.EngineBridge.EngineBridgeManager.gc() end

---@return luaBridge.EngineBridge.EngineBridgeManager
function luaBridge.EngineBridge.EngineBridgeManager.new() end

function luaBridge.EngineBridge.EngineBridgeManager.ToggleShowOverDrawView() end

function luaBridge.EngineBridge.EngineBridgeManager.ToggleShowPerformance() end

function luaBridge.EngineBridge.EngineBridgeManager.DebugPrintDisplayInfo() end

---@param text string?
function luaBridge.EngineBridge.EngineBridgeManager.ToggleShowDebugInfo(text) end

--- src/bindings/net/HttpBinding.cpp
---@class luaBridge.EngineBridge.HttpBridge
luaBridge.EngineBridge.HttpBridge = {}

---@param number1 number
---@param number2 number
function luaBridge.EngineBridge.HttpBridge.SingletonUpdate(number1, number2) end

---@param text1 string?
---@param text2 string?
---@param number number
---@param on1 boolean
---@param on2 boolean
function luaBridge.EngineBridge.HttpBridge.DownloadFile(text1, text2, number, on1, on2) end

---@param numberList number[]?
---@param on boolean
---@param number number
function luaBridge.EngineBridge.HttpBridge.UnPackBytes(numberList, on, number) end

---@param text1 string?
---@param text2 string?
---@param number number
---@param on1 boolean
---@param on2 boolean
---@param on3 boolean
function luaBridge.EngineBridge.HttpBridge.DownloadByteFile(text1, text2, number, on1, on2, on3) end

---@param text1 string?
---@param text2 string?
---@param number number
---@param on1 boolean
---@param on2 boolean
function luaBridge.EngineBridge.HttpBridge.DownloadStringFile(text1, text2, number, on1, on2) end

---@return luaBridge.EngineBridge.HttpBridge
function luaBridge.EngineBridge.HttpBridge.new() end

--- src/bindings/net/SocketBinding.cpp
---@class luaBridge.EngineBridge.SocketBridge
luaBridge.EngineBridge.SocketBridge = {}

function luaBridge.EngineBridge.SocketBridge.EnterFrame() end

---@param on? boolean
---@return boolean
function luaBridge.EngineBridge.SocketBridge.IsConnected(on) end

---@param on? boolean
---@return boolean
function luaBridge.EngineBridge.SocketBridge.IsCreateThread(on) end

---@param on? boolean
---@return boolean
function luaBridge.EngineBridge.SocketBridge.F_ConnectState(on) end

---@param text string?
---@param number number
---@param on1? boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.EngineBridge.SocketBridge.F_Connect(text, number, on1, on2, on3) end

function luaBridge.EngineBridge.SocketBridge.ResetWriteProtoStreamBuffer() end

---@param number number
---@param on? boolean
---@return boolean
function luaBridge.EngineBridge.SocketBridge.F_Send(number, on) end

---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.EngineBridge.SocketBridge.F_Close(on1, on2, on3) end

---@param numberList number[]?
function luaBridge.EngineBridge.SocketBridge.setReadMsg(numberList) end

---@param number number
function luaBridge.EngineBridge.SocketBridge.SetSocketLogLevel(number) end

---@return luaBridge.EngineBridge.SocketBridge
function luaBridge.EngineBridge.SocketBridge.new() end

--- src/bindings/script/StringCacheBinding.cpp
---@class luaBridge.EngineBridge.StringCacheBridge
---@field s_cacheStr table<integer, string>
---@field s_cacheStrArr list<string>
---@field s_cacheStrToId table<string, integer>
---@field useStringArr boolean
luaBridge.EngineBridge.StringCacheBridge = {}

---@param number number
---@return string
function luaBridge.EngineBridge.StringCacheBridge.GetString(number) end

---@param number number
---@return string
function luaBridge.EngineBridge.StringCacheBridge.GetStringFromArr(number) end

---@param text string?
---@return integer
function luaBridge.EngineBridge.StringCacheBridge.GetStringId(text) end

---@param number number
---@param text string?
function luaBridge.EngineBridge.StringCacheBridge.AddString(number, text) end

---@param number number
---@param text string?
function luaBridge.EngineBridge.StringCacheBridge.AddStringToArr(number, text) end

---@param number number
---@param text string?
function luaBridge.EngineBridge.StringCacheBridge.AddStringToId(number, text) end

---@param number number
function luaBridge.EngineBridge.StringCacheBridge.RemoveString(number) end

---@param number number
function luaBridge.EngineBridge.StringCacheBridge.RemoveStringFromArr(number) end

---@param number number
function luaBridge.EngineBridge.StringCacheBridge.RemoveStringToId(number) end

---@param text string?
function luaBridge.EngineBridge.StringCacheBridge.TestStr(text) end

--- src/bindings/script/ServicesBinding.cpp
---@class luaBridge.EngineBridge.SystemTimerBridge : Tessark.CommonSystem.Core.Singleton
luaBridge.EngineBridge.SystemTimerBridge = {}

---@return number
function luaBridge.EngineBridge.SystemTimerBridge.getTotalTime() end

---@return number
function luaBridge.EngineBridge.SystemTimerBridge.getDistanceTime() end

---@return number
function luaBridge.EngineBridge.SystemTimerBridge.getRunTime() end

---@return luaBridge.EngineBridge.SystemTimerBridge
function luaBridge.EngineBridge.SystemTimerBridge.new() end

--- src/bindings/ui/ComponentsBinding.cpp
---@class luaBridge.UIBridge.BoxCollider2DQuickBridge
luaBridge.UIBridge.BoxCollider2DQuickBridge = {}

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.BoxCollider2DQuickBridge.offset(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.BoxCollider2DQuickBridge.offsetSet(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.BoxCollider2DQuickBridge.size(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.BoxCollider2DQuickBridge.sizeSet(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return boolean
function luaBridge.UIBridge.BoxCollider2DQuickBridge.OverlapPoint(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.BoxCollider2DQuickBridge.SetThrough(number1, number2, on) end

---@return luaBridge.UIBridge.BoxCollider2DQuickBridge
function luaBridge.UIBridge.BoxCollider2DQuickBridge.new() end

--- src/bindings/ui/InputBinding.cpp
---@class luaBridge.UIBridge.ChatFaceLabelBridge
luaBridge.UIBridge.ChatFaceLabelBridge = {}

---@return luaBridge.UIBridge.ChatFaceLabelBridge
function luaBridge.UIBridge.ChatFaceLabelBridge.new() end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.ChatFaceLabelBridge.SetTxt(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.ChatFaceLabelBridge.SetCommonTxt(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.ChatFaceLabelBridge.SetIsFaceXReturn(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.ChatFaceLabelBridge.GetLineNum(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.ChatFaceLabelBridge.Clear(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.ChatFaceLabelBridge.Destory(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@param number4 number
---@return Vector2
function luaBridge.UIBridge.ChatFaceLabelBridge.CalculateTxtSize(number1, number2, text, number3, number4) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.ChatFaceLabelBridge.GetSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@return number
function luaBridge.UIBridge.ChatFaceLabelBridge.CalculateSingleLineX(number1, number2, text, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return string
function luaBridge.UIBridge.ChatFaceLabelBridge.StripSymbols(number1, number2, text) end

--- src/bindings/ui/ComponentsBinding.cpp
---@class luaBridge.UIBridge.ComponentBridge
luaBridge.UIBridge.ComponentBridge = {}

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.enabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2 boolean
function luaBridge.UIBridge.ComponentBridge.enabledSet(number1, number2, on1, on2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.isActiveAndEnabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.ComponentBridge.SetColliderEnable(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.IsObjectExist(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.IsComponentExist(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.IsPrefabBinderExist(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.ComponentBridge.GetPanelDeepth(number1, number2) end

---@return luaBridge.UIBridge.ComponentBridge
function luaBridge.UIBridge.ComponentBridge.new() end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.EventDelegateBridge
luaBridge.UIBridge.EventDelegateBridge = {}

---@return luaBridge.UIBridge.EventDelegateBridge
function luaBridge.UIBridge.EventDelegateBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.EventDelegateBridge.AddEventToFinishedHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.EventDelegateBridge.RemoveEventFromFinishedHandler(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.EventDelegateBridge.AddEventToChangeHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.EventDelegateBridge.RemoveEventFromChangeHandler(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.EventDelegateBridge.AddEventInputChangeHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.EventDelegateBridge.RemoveEventInputChangeHandler(number1, number2) end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.FilterScriptBridge
luaBridge.UIBridge.FilterScriptBridge = {}

---@return luaBridge.UIBridge.FilterScriptBridge
function luaBridge.UIBridge.FilterScriptBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.FilterScriptBridge.SetScaleVal(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.FilterScriptBridge.GetScaleVal(number1, number2) end

--- src/bindings/ui/GameObjectsBinding.cpp
---@class luaBridge.UIBridge.GameObjectBridge
luaBridge.UIBridge.GameObjectBridge = {}

---@param text string?
---@param on boolean
function luaBridge.UIBridge.GameObjectBridge.SetActiveByFindByPath(text, on) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.GameObjectBridge.name(number1, number2) end

---@param number1 number
---@param number2 number
---@param on? boolean
---@return Node
function luaBridge.UIBridge.GameObjectBridge.GetGameObject(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.GameObjectBridge.nameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.GameObjectBridge.activeInHierarchy(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.GameObjectBridge.activeSelf(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.GameObjectBridge.SetActive(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.GameObjectBridge.SetRuleDepth(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.GameObjectBridge.GetBoundsSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.GameObjectBridge.LayerIsShowInCamera(number1, number2, on) end

---@return luaBridge.UIBridge.GameObjectBridge
function luaBridge.UIBridge.GameObjectBridge.new() end

--- src/bindings/ui/GameObjectsBinding.cpp
---@class luaBridge.UIBridge.GameObjectUtilBridge
luaBridge.UIBridge.GameObjectUtilBridge = {}

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.GameObjectUtilBridge.GetGameObjectName(number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2 boolean
---@return integer
function luaBridge.UIBridge.GameObjectUtilBridge.GetComponentInParentPrefabBinder(number1, number2, on1, on2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on? boolean
---@return boolean
function luaBridge.UIBridge.GameObjectUtilBridge.IsParentCheckSafe(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on? boolean
---@return boolean
function luaBridge.UIBridge.GameObjectUtilBridge.IsParentLua(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.UIBridge.GameObjectUtilBridge.makeGoGray(number1, number2, on1, on2, on3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.GameObjectUtilBridge.ResetPositionScrollView(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.GameObjectUtilBridge.GetPathLua(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.GameObjectUtilBridge.SetParentToOtherObj(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.GameObjectUtilBridge.CallClickToBtn(number1, number2, on) end

---@return luaBridge.UIBridge.GameObjectUtilBridge
function luaBridge.UIBridge.GameObjectUtilBridge.new() end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.MotionSinModelBridge
luaBridge.UIBridge.MotionSinModelBridge = {}

---@return luaBridge.UIBridge.MotionSinModelBridge
function luaBridge.UIBridge.MotionSinModelBridge.new() end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MotionSinModelBridge.SetModelMotionEnabled(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MotionSinModelBridge.GetModelMotionEnabled(number1, number2) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyMenuListBridge
luaBridge.UIBridge.MyMenuListBridge = {}

---@return luaBridge.UIBridge.MyMenuListBridge
function luaBridge.UIBridge.MyMenuListBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyMenuListBridge.GetIsAutoCreatePos(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyMenuListBridge.SetIsAutoCreatePos(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyMenuListBridge.GetState(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyMenuListBridge.SetState(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.MyMenuListBridge.DoMenuActiveEX(number1, number2, on, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyMenuListBridge.DoMenuActive(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.MyMenuListBridge.DoAgainstMenuActive(number1, number2, number3, number4, number5) end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.MyRenderItemBridge
luaBridge.UIBridge.MyRenderItemBridge = {}

---@return luaBridge.UIBridge.MyRenderItemBridge
function luaBridge.UIBridge.MyRenderItemBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyRenderItemBridge.SetAlpha(number1, number2, number3) end

--- src/bindings/ui/ListBinding.cpp
---@class luaBridge.UIBridge.MyReusableGridBridge
luaBridge.UIBridge.MyReusableGridBridge = {}

---@return luaBridge.UIBridge.MyReusableGridBridge
function luaBridge.UIBridge.MyReusableGridBridge.new() end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.MyReusableGridBridge.SetItemLoadPath(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.MyReusableGridBridge.SetData(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyReusableGridBridge.DeleteSomeData(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyReusableGridBridge.AddSomeData(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyReusableGridBridge.ScrollTo(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyReusableGridBridge.OnClear(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyReusableGridBridge.DoOnDestroy(number1, number2) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyTreeBridge
luaBridge.UIBridge.MyTreeBridge = {}

---@return luaBridge.UIBridge.MyTreeBridge
function luaBridge.UIBridge.MyTreeBridge.new() end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.MyTreeBridge.SetTitleAndItemName(number1, number2, text1, text2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
---@param textList1 string[]?
---@param textList2 string[]?
---@param textList3 string[]?
---@param onList boolean[]?
---@return list<integer>
function luaBridge.UIBridge.MyTreeBridge.SetData(number1, number2, numberList, textList1, textList2, textList3, onList) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyTreeBridge.ResetScrollViewPos(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeBridge.GetNeedAutoClose(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyTreeBridge.SetNeedAutoClose(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeBridge.GetNeedAutoCloseSelectOne(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyTreeBridge.SetNeedAutoCloseSelectOne(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeBridge.GetNeedParentEvet(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyTreeBridge.SetNeedParentEvet(number1, number2, on) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyTreeItemBridge
luaBridge.UIBridge.MyTreeItemBridge = {}

---@return luaBridge.UIBridge.MyTreeItemBridge
function luaBridge.UIBridge.MyTreeItemBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeItemBridge.GetTreeItemExpand(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param text1 string?
---@param text2 string?
---@param number4 number
---@param text3 string?
---@param on boolean
function luaBridge.UIBridge.MyTreeItemBridge.SetMyTreeData(number1, number2, number3, text1, text2, number4, text3, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeItemBridge.GetSelected(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyTreeItemBridge.SetSelected(number1, number2, on) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyTreeTitleItemBridge
luaBridge.UIBridge.MyTreeTitleItemBridge = {}

---@return luaBridge.UIBridge.MyTreeTitleItemBridge
function luaBridge.UIBridge.MyTreeTitleItemBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.GetMyTreeExpand(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.GetHasChild(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.SetHasChild(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param on1 boolean
---@param text4 string?
---@param text5 string?
---@param on2? boolean
---@param on3? boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.SetData(number1, number2, number3, text1, text2, text3, on1, text4, text5, on2, on3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyTreeTitleItemBridge.SetTextColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyTreeTitleItemBridge.RemoveClick(number1, number2, number3) end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.MyUIAnimationGroupBridge
luaBridge.UIBridge.MyUIAnimationGroupBridge = {}

---@return luaBridge.UIBridge.MyUIAnimationGroupBridge
function luaBridge.UIBridge.MyUIAnimationGroupBridge.new() end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param text4 string?
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param on1? boolean
---@param on2? boolean
function luaBridge.UIBridge.MyUIAnimationGroupBridge.SetUIAnimScaleData(number1, number2, text1, text2, text3, text4, number3, number4, number5, number6, on1, on2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.MyUIAnimationGroupBridge.PlayUIAnim(number1, number2, text) end

---@param object1 Object?
---@param object2 Object?
---@return boolean
function luaBridge.UIBridge.MyUIAnimationGroupBridge.__eq(object1, object2) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.MyUIButtonBridge
luaBridge.UIBridge.MyUIButtonBridge = {}

---@return luaBridge.UIBridge.MyUIButtonBridge
function luaBridge.UIBridge.MyUIButtonBridge.new() end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.MyUIButtonBridge.SetExtraSprite(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetHoverChange(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetHoverChange(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetPressChange(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetPressChange(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetDisabledChange(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetDisabledChange(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetHoverBgChange(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetHoverBgChange(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetPressBgChange(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetPressBgChange(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetDisabledBgChange(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetDisabledBgChange(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.UpdateDefaultTextColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextHover(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextHover(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextPress(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextPress(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextDisabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextDisabled(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectColorHover(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectColorHover(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectColorPress(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectColorPress(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectColorDisabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectColorDisabled(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextHoverOffsetX(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextHoverOffsetX(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextPressOffsetX(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextPressOffsetX(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextDisabledOffsetX(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextDisabledOffsetX(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextHoverOffsetY(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextHoverOffsetY(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextPressOffsetY(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextPressOffsetY(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextDisabledOffsetY(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextDisabledOffsetY(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectXHover(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectXHover(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectXPress(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectXPress(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectXDisabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectXDisabled(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectYHover(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectYHover(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectYPress(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectYPress(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectYDisabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectYDisabled(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.MyUIButtonBridge.SetText(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetState(number1, number2, number3, on) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.MyUIDragScrollViewBridge
luaBridge.UIBridge.MyUIDragScrollViewBridge = {}

---@return luaBridge.UIBridge.MyUIDragScrollViewBridge
function luaBridge.UIBridge.MyUIDragScrollViewBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.GetAutoFind(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.SetAutoFind(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.GetStarted(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.SetStarted(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUIDragScrollViewBridge.DoOnPan(number1, number2, number3, number4) end

--- src/bindings/ui/GridBinding.cpp
---@class luaBridge.UIBridge.MyUIGridBridge : luaBridge.UIBridge.UIGridBridge
luaBridge.UIBridge.MyUIGridBridge = {}

---@return luaBridge.UIBridge.MyUIGridBridge
function luaBridge.UIBridge.MyUIGridBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIGridBridge.arrangement(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUIGridBridge.SetData(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUIGridBridge.SetContainer(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIGridBridge.GetIsMoveTween(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.SetIsMoveTween(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIGridBridge.GetJustOneMoveTween(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.SetJustOneMoveTween(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.MyUIGridBridge.SetItemLoadPath(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.DoRefresh(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.DoPosInteger(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.DoClear(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.ClearForRes(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.DoOnDestroy(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.CallReposition(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUIGridBridge.GetMaxPerLine(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIGridBridge.SetMaxPerLine(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIGridBridge.customSetPos(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.customSetPos_set(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.ConstrainWithinPanel(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIGridBridge.StartHideItem(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.MyUIGridBridge.StartMoveItem(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.ResetItemTween(number1, number2) end

--- src/bindings/ui/GridBinding.cpp
---@class luaBridge.UIBridge.MyUIGridExBridge : luaBridge.UIBridge.MyUIGridBridge
luaBridge.UIBridge.MyUIGridExBridge = {}

---@return luaBridge.UIBridge.MyUIGridExBridge
function luaBridge.UIBridge.MyUIGridExBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIGridExBridge.SetOnceInitCount(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridExBridge.DoOnDestroyEx(number1, number2) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.MyUIIrregularSliderBridge
luaBridge.UIBridge.MyUIIrregularSliderBridge = {}

---@return luaBridge.UIBridge.MyUIIrregularSliderBridge
function luaBridge.UIBridge.MyUIIrregularSliderBridge.new() end

---@param number1 number
---@param number2 number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number3 number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.SetStageNum(number1, number2, numberList1, numberList2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4? number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.F_SetValueEx(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4? number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.F_SetValue(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.GetCurValue(number1, number2) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.MyUIScrollBarBridge
luaBridge.UIBridge.MyUIScrollBarBridge = {}

---@return luaBridge.UIBridge.MyUIScrollBarBridge
function luaBridge.UIBridge.MyUIScrollBarBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUIScrollBarBridge.GetBtnStep(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetBtnStep(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIScrollBarBridge.DoForceUpdate(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUIScrollBarBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetValue(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetValueForce(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUIScrollBarBridge.GetBarSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetBarSize(number1, number2, number3) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.MyUIScrollViewBridge
luaBridge.UIBridge.MyUIScrollViewBridge = {}

---@return luaBridge.UIBridge.MyUIScrollViewBridge
function luaBridge.UIBridge.MyUIScrollViewBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUIScrollViewBridge.GetPixelFix(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUIScrollViewBridge.SetPixelFix(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollViewBridge.DoScroll(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUIScrollViewBridge.SetDragAmountAndUpdate(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollViewBridge.DoScrollNoActivite(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.UIBridge.MyUIScrollViewBridge.DoUpdateScrollbars(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.MyUIScrollViewBridge.RegiestGetSection(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIScrollViewBridge.RemoveGetSection(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUIScrollViewBridge.GetVerticalBoundPanelRatio(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIScrollViewBridge.StopSpringPanel(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUIScrollViewBridge.StartSpringPanel(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIScrollViewBridge.RemoveSpringPanel(number1, number2) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.MyUISliderBridge
luaBridge.UIBridge.MyUISliderBridge = {}

---@return luaBridge.UIBridge.MyUISliderBridge
function luaBridge.UIBridge.MyUISliderBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetDir(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUISliderBridge.SetDir(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUISliderBridge.GetGrowTime(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUISliderBridge.SetGrowTime(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUISliderBridge.GetIsAutoClear(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUISliderBridge.SetIsAutoClear(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetW1(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUISliderBridge.SetW1(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUISliderBridge.DoF_SetValueEx(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUISliderBridge.DoF_SetValue(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetImgBaseWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.SetImgBaseWidth(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUISliderBridge.GetFillVal(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUISliderBridge.SetProgressType(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetProgressType(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUISliderBridge.SetDecimalDigits(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetDecimalDigits(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUISliderBridge.SetMaxVal(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUISliderBridge.GetMaxVal(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.DoF_SetFullVal(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.DoF_ClearInfo(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUISliderBridge.SetFgSize(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.MyUISliderBridge.GetFgSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUISliderBridge.SetBgSize(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.MyUISliderBridge.GetBgSize(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.ClearData(number1, number2) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.MyUITabBridge
luaBridge.UIBridge.MyUITabBridge = {}

---@return luaBridge.UIBridge.MyUITabBridge
function luaBridge.UIBridge.MyUITabBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUITabBridge.GetSelectHandler(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUITabBridge.SetSelectHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUITabBridge.GetSelectIndex(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on? boolean
function luaBridge.UIBridge.MyUITabBridge.SetSelectIndex(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.ResetNoClick(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.ResetClickOne(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.ClearIndex(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUITabBridge.InActiveTab(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUITabBridge.SetCurIndexBtnEnable(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUITabBridge.ActiveTab(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.Layout(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.MyUITabBridge.SetTab(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.MyUITabBridge.SetTabContent(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.ClearTab(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.Destory(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return integer
function luaBridge.UIBridge.MyUITabBridge.GetTabIndex(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITabBridge.SelectTabCallback(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUITabBridge.SetEnableSelect(number1, number2, on) end

--- src/bindings/ui/ListBinding.cpp
---@class luaBridge.UIBridge.MyUITableBridge
luaBridge.UIBridge.MyUITableBridge = {}

---@return luaBridge.UIBridge.MyUITableBridge
function luaBridge.UIBridge.MyUITableBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUITableBridge.SetData(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.MyUITableBridge.GetIsMoveTween(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUITableBridge.SetIsMoveTween(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.MyUITableBridge.SetItemLoadPath(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITableBridge.DoRefresh(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITableBridge.DoPosInteger(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITableBridge.DoClear(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITableBridge.DoOnDestroy(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITableBridge.Reposition(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.MyUITableBridge.GetTableSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUITableBridge.GetXOffset(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.MyUITableBridge.GetYOffset(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.MyUITableBridge.SetHideInactive(number1, number2, on) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.PageComponentBridge
luaBridge.UIBridge.PageComponentBridge = {}

---@return luaBridge.UIBridge.PageComponentBridge
function luaBridge.UIBridge.PageComponentBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.PageComponentBridge.GetCurrentPage(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.PageComponentBridge.SetCurrentPage(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.PageComponentBridge.GetTotalPage(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.PageComponentBridge.SetTotalPage(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.PageComponentBridge.GetFrontPage(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.PageComponentBridge.SetFrontPage(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.PageComponentBridge.GetIsPageLoop(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.PageComponentBridge.SetIsPageLoop(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.PageComponentBridge.GetIsBorderGray(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.PageComponentBridge.SetIsBorderGray(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on boolean
function luaBridge.UIBridge.PageComponentBridge.PageSetting(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.PageComponentBridge.Start(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.PageComponentBridge.SetHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.PageComponentBridge.RemoveHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.PageComponentBridge.CallonHandler(number1, number2, number3) end

--- src/bindings/script/CallManagerBinding.cpp
---@class luaBridge.UIBridge.PickResultVo : Record
---@field type integer
---@field id integer
---@field pos Vector3
---@field sortValue integer
---@field index integer
---@field eSceneElement number
---@field eDropItem number
luaBridge.UIBridge.PickResultVo = {}

---@return luaBridge.UIBridge.PickResultVo
function luaBridge.UIBridge.PickResultVo.new() end

--- src/bindings/ui/PrefabBinderBinding.cpp
---@class luaBridge.UIBridge.PrefabBinderBridge
luaBridge.UIBridge.PrefabBinderBridge = {}

---@param number1 number
---@param number2 number
---@param text string?
---@param on boolean
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.AddComponent(number1, number2, text, on) end

---@param number1 number
---@param number2 number
---@param text string?
---@param on boolean
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.CreateSubComponent(number1, number2, text, on) end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
---@param on1 boolean
---@param on2 boolean
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.FindComponent(number1, number2, text1, text2, on1, on2) end

---@param number1 number
---@param number2 number
---@param text string?
---@param on boolean
---@param number3? number
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.InstantiateComponent(number1, number2, text, on, number3) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2 boolean
---@param on3? boolean
function luaBridge.UIBridge.PrefabBinderBridge:DestroyComponent(number1, number2, on1, on2, on3) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2 boolean
---@return Object
function luaBridge.UIBridge.PrefabBinderBridge.GetComponent(number1, number2, on1, on2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.IsBinder(number1, number2) end

---@param number number
---@return string
function luaBridge.UIBridge.PrefabBinderBridge.GetResNameByFatherId(number) end

---@param number number
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.HasBinder(number) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.GetBinderVarCount(number1, number2) end

---@param number1 number
---@param number2 number
---@param values table?
function luaBridge.UIBridge.PrefabBinderBridge.BindLuaObj(number1, number2, values) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.IsCanBindLuaObj(number1, number2) end

---@param node Node?
---@param values table?
function luaBridge.UIBridge.PrefabBinderBridge.BindLuaTableComponentByGO(node, values) end

---@param node Node?
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.IsBindedLuaTableComponentByGO(node) end

---@return luaBridge.UIBridge.PrefabBinderBridge
function luaBridge.UIBridge.PrefabBinderBridge.new() end

--- src/bindings/ui/CaptureBinding.cpp
---@class luaBridge.UIBridge.ScreenCaptureBridge
luaBridge.UIBridge.ScreenCaptureBridge = {}

---@return luaBridge.UIBridge.ScreenCaptureBridge
function luaBridge.UIBridge.ScreenCaptureBridge.new() end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number number
---@param numberList3 number[]?
---@param numberList4 number[]?
---@param numberList5 number[]?
---@param numberList6 number[]?
---@param numberList7 number[]?
---@param numberList8 number[]?
---@param numberList9 number[]?
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteCapture(numberList1, numberList2, number, numberList3, numberList4, numberList5, numberList6, numberList7, numberList8, numberList9) end

function luaBridge.UIBridge.ScreenCaptureBridge.DestroyCaptureView() end

function luaBridge.UIBridge.ScreenCaptureBridge.SaveFile() end

---@param number1 number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param numberList3 number[]?
---@param numberList4 number[]?
---@param numberList5 number[]?
---@param numberList6 number[]?
---@param numberList7 number[]?
---@param number2 number
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteScreenCache(number1, numberList1, numberList2, numberList3, numberList4, numberList5, numberList6, numberList7, number2) end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number number
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteSetScreenCacheTex(numberList1, numberList2, number) end

---@param number number
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteDestoryScreenCacheById(number) end

function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteDestoryScreenCache() end

---@param number number
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteShareScreenCache(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteShareScreenCache2(number1, number2, number3, number4, number5) end

function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteDestoryShareScreenCache() end

--- src/bindings/ui/TransformBinding.cpp
---@class luaBridge.UIBridge.TransformBridge
luaBridge.UIBridge.TransformBridge = {}

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TransformBridge.ResetTransform(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TransformBridge.RemoveParent(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetParentToLayer(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on? boolean
---@return boolean
function luaBridge.UIBridge.TransformBridge.SetParent(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.UIBridge.TransformBridge.SetParentActive(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetPosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetPositionXYZ(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetRotate(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetRotateXYZ(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalRotate(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalRotateXYZ(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalPosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalPositionXYZ(number1, number2, unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetEulerAngles(number1, number2) end

---@param number1 number
---@param number2 number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetEulerAnglesXYZ(number1, number2, unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalEulerAngles(number1, number2) end

---@param number1 number
---@param number2 number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalEulerAnglesXYZ(number1, number2, unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetScale(number1, number2) end

---@param number1 number
---@param number2 number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetScaleXYZ(number1, number2, unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalScale(number1, number2) end

---@param number1 number
---@param number2 number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalScaleXYZ(number1, number2, unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetPosition(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetLocalPosition(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetRotate(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetLocalRotate(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetEulerAngles(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetLocalEulerAngles(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TransformBridge.SetLocalScale(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.WorldToLocalMatrixMultiplyPoint3x4(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.WorldToLocalMatrixMultiplyPoint3x4XYZ(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.InverseTransformPoint(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.InverseTransformPointXYZ(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.TransformPoint(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.TransformPointXYZ(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.WorldToLocalMatrixMultiplyPoint3x4InHeadPanel(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.WorldToLocalMatrixMultiplyPoint3x4InHeadPanelXYZ(number1, number2, number3, number4) end

---@return luaBridge.UIBridge.TransformBridge
function luaBridge.UIBridge.TransformBridge.new() end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenAlphaBridge
luaBridge.UIBridge.TweenAlphaBridge = {}

---@return luaBridge.UIBridge.TweenAlphaBridge
function luaBridge.UIBridge.TweenAlphaBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetFrom(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenAlphaBridge.SetFrom(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetTo(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenAlphaBridge.SetTo(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenAlphaBridge.SetAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenAlphaBridge.SetValue(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenAlphaBridge.SetStartToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenAlphaBridge.SetEndToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.TweenAlphaBridge.Begin(number1, number2, number3, number4, number5, number6) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenCallbackBridge
luaBridge.UIBridge.TweenCallbackBridge = {}

---@return luaBridge.UIBridge.TweenCallbackBridge
function luaBridge.UIBridge.TweenCallbackBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenCallbackBridge.SetOnUpdate(number1, number2, number3) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenColorBridge
luaBridge.UIBridge.TweenColorBridge = {}

---@return luaBridge.UIBridge.TweenColorBridge
function luaBridge.UIBridge.TweenColorBridge.new() end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetColorFrom(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetColorFrom(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetColorTo(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetColorTo(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetSelfColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetSelfColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetValue(number1, number2, numberList) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenColorBridge.SetStartToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenColorBridge.SetEndToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number4 number
function luaBridge.UIBridge.TweenColorBridge.Begin(number1, number2, number3, numberList1, numberList2, number4) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenHeightBridge
luaBridge.UIBridge.TweenHeightBridge = {}

---@return luaBridge.UIBridge.TweenHeightBridge
function luaBridge.UIBridge.TweenHeightBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.TweenHeightBridge.GetFrom(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenHeightBridge.SetFrom(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.TweenHeightBridge.GetTo(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenHeightBridge.SetTo(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.TweenHeightBridge.GetUpdateTable(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.TweenHeightBridge.SetUpdateTable(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.TweenHeightBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenHeightBridge.SetValue(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenHeightBridge.SetStartToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenHeightBridge.SetEndToCurrentValue(number1, number2) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenPositionBridge
luaBridge.UIBridge.TweenPositionBridge = {}

---@return luaBridge.UIBridge.TweenPositionBridge
function luaBridge.UIBridge.TweenPositionBridge.new() end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetFrom(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenPositionBridge.SetFrom(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetTo(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenPositionBridge.SetTo(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.TweenPositionBridge.GetWorldSpace(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.TweenPositionBridge.SetWorldSpace(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetPosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenPositionBridge.SetPosition(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenPositionBridge.SetValue(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenPositionBridge.awake(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenPositionBridge.SetStartToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenPositionBridge.SetEndToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
function luaBridge.UIBridge.TweenPositionBridge.Begin(number1, number2, number3, number4, number5, number6, number7, number8, number9, number10) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenRotationBridge
luaBridge.UIBridge.TweenRotationBridge = {}

---@return luaBridge.UIBridge.TweenRotationBridge
function luaBridge.UIBridge.TweenRotationBridge.new() end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenRotationBridge.GetFrom(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenRotationBridge.SetFrom(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenRotationBridge.GetTo(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenRotationBridge.SetTo(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
function luaBridge.UIBridge.TweenRotationBridge.Begin(number1, number2, number3, number4, number5, number6, number7, number8, number9, number10) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenScaleBridge
luaBridge.UIBridge.TweenScaleBridge = {}

---@return luaBridge.UIBridge.TweenScaleBridge
function luaBridge.UIBridge.TweenScaleBridge.new() end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetFrom(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenScaleBridge.SetFrom(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetTo(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenScaleBridge.SetTo(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.TweenScaleBridge.GetUpdateTableState(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.TweenScaleBridge.SetUpdateTableState(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenScaleBridge.SetValue(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenScaleBridge.SetTweenFactor(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetScale(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.TweenScaleBridge.SetScale(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenScaleBridge.SetStartToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.TweenScaleBridge.SetEndToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
function luaBridge.UIBridge.TweenScaleBridge.Begin(number1, number2, number3, number4, number5, number6, number7, number8, number9, number10) end

--- src/bindings/ui/AtlasBinding.cpp
---@class luaBridge.UIBridge.UIAtlasBridge
luaBridge.UIBridge.UIAtlasBridge = {}

---@return luaBridge.UIBridge.UIAtlasBridge
function luaBridge.UIBridge.UIAtlasBridge.new() end

---@param number1 number
---@param number2 number
---@return Tessark.CommonSystem.UICommon.UI.UIAtlas
function luaBridge.UIBridge.UIAtlasBridge.GetAtlas(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIAtlasBridge.premultipliedAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIAtlasBridge.pixelSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIAtlasBridge.pixelSizeSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return string
function luaBridge.UIBridge.UIAtlasBridge.GetRandomSprite(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIAtlasBridge.MarkSpriteListAsChanged(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIAtlasBridge.SortAlphabetically(number1, number2) end

---@param number1 number
---@param number2 number
---@return list<string>
function luaBridge.UIBridge.UIAtlasBridge.GetListOfSprites(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
---@return list<string>
function luaBridge.UIBridge.UIAtlasBridge.GetListOfSpritesMatch(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIAtlasBridge.MarkAsChanged(number1, number2) end

--- src/bindings/ui/SpriteBinding.cpp
---@class luaBridge.UIBridge.UIBasicSpriteBridge
luaBridge.UIBridge.UIBasicSpriteBridge = {}

---@return luaBridge.UIBridge.UIBasicSpriteBridge
function luaBridge.UIBridge.UIBasicSpriteBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIBasicSpriteBridge.fillAmount(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIBasicSpriteBridge.fillAmountSet(number1, number2, number3) end

function luaBridge.UIBridge.UIBasicSpriteBridge.InitTempData() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIBasicSpriteBridge.GetMinWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIBasicSpriteBridge.GetMinHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.invert(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.invertSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.hasBorder(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.GetPremultipliedAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIBasicSpriteBridge.GetPixelSize(number1, number2) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.UIButtonBridge
luaBridge.UIBridge.UIButtonBridge = {}

---@return luaBridge.UIBridge.UIButtonBridge
function luaBridge.UIBridge.UIButtonBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIButtonBridge.dragHighlight(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.dragHighlightSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIButtonBridge.hoverSprite(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.hoverSpriteSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIButtonBridge.pressedSprite(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.pressedSpriteSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIButtonBridge.disabledSprite(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.disabledSpriteSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIButtonBridge.pixelSnap(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.pixelSnapSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIButtonBridge.GetIsEnabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.SetIsEnabled(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIButtonBridge.normalSprite(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.normalSpriteSet(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIButtonBridge.OnDragOver(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIButtonBridge.OnDragOut(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIButtonBridge.OnClick(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.SetState(number1, number2, number3, on) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.UIButtonColorBridge
luaBridge.UIBridge.UIButtonColorBridge = {}

---@return luaBridge.UIBridge.UIButtonColorBridge
function luaBridge.UIBridge.UIButtonColorBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIButtonColorBridge.GetIsEnabled(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIButtonColorBridge.SetIsEnabled(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIButtonColorBridge.ResetDefaultColor(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIButtonColorBridge.CacheDefaultColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.UIButtonColorBridge.SetState(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIButtonColorBridge.UpdateColor(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIButtonColorBridge.SetSize(number1, number2, number3, number4) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.UIButtonScaleBridge
luaBridge.UIBridge.UIButtonScaleBridge = {}

---@return luaBridge.UIBridge.UIButtonScaleBridge
function luaBridge.UIBridge.UIButtonScaleBridge.new() end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.UIButtonScaleBridge.GetHoverPos(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.UIButtonScaleBridge.SetHoverPos(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.UIButtonScaleBridge.GetPressedPos(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.UIButtonScaleBridge.SetPressedPos(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIButtonScaleBridge.GetDuration(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIButtonScaleBridge.SetDuration(number1, number2, number3) end

--- src/bindings/ui/CameraBinding.cpp
---@class luaBridge.UIBridge.UICameraBridge
luaBridge.UIBridge.UICameraBridge = {}

---@return luaBridge.UIBridge.UICameraBridge
function luaBridge.UIBridge.UICameraBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.evtsGoToColliders(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.evtsGoToCollidersSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UICameraBridge.evtReceiverMask(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.evtReceiverMaskSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.debug(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.debugSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useMouse(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useMouseSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useTouch(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useTouchSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.allowMultiTouch(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.allowMultiTouchSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useKeyboard(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useKeyboardSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useController(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useControllerSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.stickyTooltip(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.stickyTooltipSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.tooltipDelay(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.tooltipDelaySet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.longPressTooltip(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.longPressTooltipSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.doubleClickInterval(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.doubleClickIntervalSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.mouseDragThreshold(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.mouseDragThresholdSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.mouseClickThreshold(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.mouseClickThresholdSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.touchDragThreshold(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.touchDragThresholdSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.touchClickThreshold(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.touchClickThresholdSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UICameraBridge.rangeDistance(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.rangeDistanceSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UICameraBridge.horizontalAxisName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.horizontalAxisNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UICameraBridge.verticalAxisName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.verticalAxisNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UICameraBridge.horizontalPanAxisName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.horizontalPanAxisNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UICameraBridge.verticalPanAxisName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.verticalPanAxisNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UICameraBridge.scrollAxisName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.scrollAxisNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.commandClick(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.commandClickSet(number1, number2, on) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.showTooltips() end

---@param on boolean
function luaBridge.UIBridge.UICameraBridge.showTooltipsSet(on) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.ignoreAllEvents() end

---@param on boolean
function luaBridge.UIBridge.UICameraBridge.ignoreAllEventsSet(on) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.ignoreControllerInput() end

---@param on boolean
function luaBridge.UIBridge.UICameraBridge.ignoreControllerInputSet(on) end

---@return Vector3
function luaBridge.UIBridge.UICameraBridge.lastWorldPosition() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UICameraBridge.lastWorldPositionSet(number1, number2, number3) end

---@return integer
function luaBridge.UIBridge.UICameraBridge.currentTouchID() end

---@param number number
function luaBridge.UIBridge.UICameraBridge.currentTouchIDSet(number) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.autoResetLockState() end

---@param on boolean
function luaBridge.UIBridge.UICameraBridge.autoResetLockStateSet(on) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.isDragging() end

---@param on boolean
function luaBridge.UIBridge.UICameraBridge.isDraggingSet(on) end

---@param text string?
---@return number
function luaBridge.UIBridge.UICameraBridge.GetAxis(text) end

---@param number number
function luaBridge.UIBridge.UICameraBridge.RemoveTouch(number) end

---@param number number
function luaBridge.UIBridge.UICameraBridge.RegistOnScreenResize(number) end

---@param number number
function luaBridge.UIBridge.UICameraBridge.RemoveOnScreenResize(number) end

function luaBridge.UIBridge.UICameraBridge.CallOnScreenResize() end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.disableController() end

---@param on boolean
function luaBridge.UIBridge.UICameraBridge.disableControllerSet(on) end

---@return Vector2
function luaBridge.UIBridge.UICameraBridge.lastEventPosition() end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICameraBridge.lastEventPositionSet(number1, number2) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.inputHasFocus() end

---@param number number
function luaBridge.UIBridge.UICameraBridge.RegistOnHover(number) end

---@param number number
function luaBridge.UIBridge.UICameraBridge.RemoveOnHover(number) end

---@param number number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.CallOnHover(number, on) end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.isOverUI() end

---@return boolean
function luaBridge.UIBridge.UICameraBridge.uiHasFocus() end

---@return Node
function luaBridge.UIBridge.UICameraBridge.hoveredObject() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.IsHoveredSameObject(number1, number2) end

---@return integer
function luaBridge.UIBridge.UICameraBridge.CountInputSources() end

---@return integer
function luaBridge.UIBridge.UICameraBridge.dragCount() end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.UIBridge.UICameraBridge._Raycast(number1, number2, number3) end

function luaBridge.UIBridge.UICameraBridge.EngineCallCameraUpdate() end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICameraBridge.ProcessMouse(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICameraBridge.ProcessTouches(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICameraBridge.ProcessOthers(number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2 boolean
function luaBridge.UIBridge.UICameraBridge.ProcessTouch(number1, number2, on1, on2) end

function luaBridge.UIBridge.UICameraBridge.CancelNextTooltip() end

function luaBridge.UIBridge.UICameraBridge.HideTooltip() end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.UICenterOnChildBridge
luaBridge.UIBridge.UICenterOnChildBridge = {}

---@return luaBridge.UIBridge.UICenterOnChildBridge
function luaBridge.UIBridge.UICenterOnChildBridge.new() end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UICenterOnChildBridge.SetEnable(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICenterOnChildBridge.Recenter(number1, number2) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.UICenterOnSelectBridger
luaBridge.UIBridge.UICenterOnSelectBridger = {}

---@return luaBridge.UIBridge.UICenterOnSelectBridger
function luaBridge.UIBridge.UICenterOnSelectBridger.new() end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICenterOnSelectBridger.OnSelect(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UICenterOnSelectBridger.StopSpring(number1, number2) end

--- src/bindings/ui/DragDropBinding.cpp
---@class luaBridge.UIBridge.UIDragDropItemBridge
luaBridge.UIBridge.UIDragDropItemBridge = {}

---@return luaBridge.UIBridge.UIDragDropItemBridge
function luaBridge.UIBridge.UIDragDropItemBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
function luaBridge.UIBridge.UIDragDropItemBridge.AddComponent(number1, number2, number3, number4, number5, number6, number7) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIDragDropItemBridge.SetRestriction(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIDragDropItemBridge.SetPressAndHoldDelay(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIDragDropItemBridge.SetInteractable(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIDragDropItemBridge.SetTriggerManual(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIDragDropItemBridge.TriggerDrag(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIDragDropItemBridge.SetPressDragDis(number1, number2, number3) end

---@return integer
function luaBridge.UIBridge.UIDragDropItemBridge.GetDraggedItemsCount() end

--- src/bindings/ui/EventListenerBinding.cpp
---@class luaBridge.UIBridge.UIEventListenerBridge
---@field lisDic table<string, list<string>>
luaBridge.UIBridge.UIEventListenerBridge = {}

---@return luaBridge.UIBridge.UIEventListenerBridge
function luaBridge.UIBridge.UIEventListenerBridge.new() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonSubmit(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonSubmit(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonBeforeClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonBeforeClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonAfterClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonAfterClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDoubleClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDoubleClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonHover(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonHover(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonSelect(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonSelect(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonScroll(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonScroll(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragStart(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragStart(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragOver(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragOver(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragOut(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragOut(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragEnd(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragEnd(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonKey(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonKey(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonTooltip(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonTooltip(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistOnPress(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveOnPress(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonSubmit(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDoubleClick(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragStart(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragOver(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragOut(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragEnd(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallonHover(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallonSelect(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallonTooltip(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallOnPress(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonScroll(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonKey(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnSubmit(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnClick(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDoubleClick(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragStart(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragOver(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragOut(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragEnd(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnHover(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnPress(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnSelect(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnTooltip(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.OnScroll(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.OnKey(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDrag(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDrop(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.Clear(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIEventListenerBridge.parameter(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIEventListenerBridge.parameterSet(number1, number2, text) end

---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.setButtonClickFun(number) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.CallButtonClickFun(number1, number2) end

---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UIEventListenerBridge.SaveFileToProject(text1, text2) end

--- src/bindings/ui/AtlasBinding.cpp
---@class luaBridge.UIBridge.UIFontBridge
luaBridge.UIBridge.UIFontBridge = {}

---@return luaBridge.UIBridge.UIFontBridge
function luaBridge.UIBridge.UIFontBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIFontBridge.texWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIFontBridge.texWidthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIFontBridge.texHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIFontBridge.texHeightSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.hasSymbols(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.premultipliedAlphaShader(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.packedFontShader(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIFontBridge.spriteName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIFontBridge.spriteNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.isValid(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIFontBridge.defaultSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIFontBridge.defaultSizeSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.isDynamic(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIFontBridge.MarkAsChanged(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIFontBridge.UpdateUVRect(number1, number2) end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UIFontBridge.AddSymbol(number1, number2, text1, text2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIFontBridge.RemoveSymbol(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UIFontBridge.RenameSymbolBefore(number1, number2, text1, text2) end

---@param number1 number
---@param number2 number
---@param text string?
---@return boolean
function luaBridge.UIBridge.UIFontBridge.UsesSprite(number1, number2, text) end

--- src/bindings/ui/GridBinding.cpp
---@class luaBridge.UIBridge.UIGridBridge
luaBridge.UIBridge.UIGridBridge = {}

---@return luaBridge.UIBridge.UIGridBridge
function luaBridge.UIBridge.UIGridBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIGridBridge.cellWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIGridBridge.cellWidthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIGridBridge.cellHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIGridBridge.cellHeightSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIGridBridge.pivotSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIGridBridge.Reposition(number1, number2) end

--- src/bindings/ui/InputBinding.cpp
---@class luaBridge.UIBridge.UIInputBridge
luaBridge.UIBridge.UIInputBridge = {}

---@return luaBridge.UIBridge.UIInputBridge
function luaBridge.UIBridge.UIInputBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetInputType(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetInputType(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetOnReturnKey(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetOnReturnKey(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetKeyboardType(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetKeyboardType(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsHideInput(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetIsHideInput(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsSelectAllTextOnFocus(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetIsSelectAllTextOnFocus(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetValidation(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetValidation(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetCharacterLimit(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetCharacterLimit(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetSavedAs(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetSavedAs(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.AddSubmitEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.RemoveSubmitEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.AddChangeEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.RemoveChangeEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetActiveTextColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetActiveTextColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetCaretColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetCaretColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetSelectionColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetSelectionColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetNeedSelRestEncodeState(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetNeedSelRestEncodeState(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetDefaultText(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetDefaultText(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetDefaultColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetDefaultColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsInputShouldBeHidden(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetText(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetTextByteLength(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetText(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetValue(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetSymbolStr(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
---@param on? boolean
function luaBridge.UIBridge.UIInputBridge.Set(number1, number2, text, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetSelected(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetSelected(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsSelected(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetIsSelected(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetCursorPosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetCursorPosition(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetSelectionStart(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetSelectionStart(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetSelectedEnd(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIInputBridge.SetSelectedEnd(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return string
function luaBridge.UIBridge.UIInputBridge.Validate(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.Start(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.OnSelect(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.Update(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.OnPress(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIInputBridge.OnDrag(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.Submit(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.UpdateLabel(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.RemoveFocus(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.SaveValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.LoadValue(number1, number2) end

--- src/bindings/ui/LabelBinding.cpp
---@class luaBridge.UIBridge.UILabelBridge
luaBridge.UIBridge.UILabelBridge = {}

---@return luaBridge.UIBridge.UILabelBridge
function luaBridge.UIBridge.UILabelBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.finalFontSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.GetIsAnchoredHorizontally(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.GetIsAnchoredVertically(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UILabelBridge.text(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UILabelBridge.textSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.defaultFontSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.fontSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.fontSizeSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.applyGradient(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.applyGradientSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UILabelBridge.gradientTop(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UILabelBridge.gradientTopSet(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UILabelBridge.gradientBottom(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UILabelBridge.gradientBottomSet(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.spacingX(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.spacingXSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.spacingY(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.spacingYSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.useFloatSpacing(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.useFloatSpacingSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UILabelBridge.floatSpacingX(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.floatSpacingXSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UILabelBridge.floatSpacingY(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.floatSpacingYSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UILabelBridge.effectiveSpacingY(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UILabelBridge.effectiveSpacingX(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.overflowEllipsis(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.overflowEllipsisSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.overflowWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.overflowWidthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.supportEncoding(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.supportEncodingSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.multiLine(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.multiLineSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UILabelBridge.GetLocalCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UILabelBridge.GetWorldCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UILabelBridge.GetDrawingDimensions(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.maxLineCount(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.maxLineCountSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UILabelBridge.effectColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UILabelBridge.effectColorSet(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UILabelBridge.effectDistance(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UILabelBridge.effectDistanceSet(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.quadsPerCharacter(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UILabelBridge.processedText(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UILabelBridge.printedSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UILabelBridge.GetLocalSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UILabelBridge.printedText(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.MarkAsChanged(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.MakePixelPerfect(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.AssumeNaturalSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param on boolean
---@return integer
function luaBridge.UIBridge.UILabelBridge.GetCharacterIndexAtPositionVec3(number1, number2, number3, number4, number5, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on boolean
---@return integer
function luaBridge.UIBridge.UILabelBridge.GetCharacterIndexAtPositionVec2(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.OnHover(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return string
function luaBridge.UIBridge.UILabelBridge.GetUrlAtPositionVec3(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return string
function luaBridge.UIBridge.UILabelBridge.GetUrlAtPositionVec2(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return string
function luaBridge.UIBridge.UILabelBridge.GetUrlAtCharacterIndex(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return integer
function luaBridge.UIBridge.UILabelBridge.CalculateOffsetToFit(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@param number4 number
---@return string
function luaBridge.UIBridge.UILabelBridge.SubstringCalculateOffset(number1, number2, text, number3, number4) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.SetCurrentProgress(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.SetCurrentPercent(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.SetCurrentSelection(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
---@param number3? number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.Wrap(number1, number2, text1, text2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.UpdateUIText(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.SetAlignment(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.SetGray(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.overflowMethod(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.overflowMethodSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UILabelBridge.effectStyle(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UILabelBridge.effectStyleSet(number1, number2, number3) end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.UIMaterialBridge
luaBridge.UIBridge.UIMaterialBridge = {}

---@return luaBridge.UIBridge.UIMaterialBridge
function luaBridge.UIBridge.UIMaterialBridge.new() end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIMaterialBridge.SetTextureOffset(number1, number2, text, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIMaterialBridge.SetMainTexOffset(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIMaterialBridge.SetTex2Offset(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param text string?
---@return Vector2
function luaBridge.UIBridge.UIMaterialBridge.GetTextureOffset(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIMaterialBridge.GetMainTexOffset(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIMaterialBridge.GetTex2Offset(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIMaterialBridge.SetMainTexAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIMaterialBridge.SetAlphaPropertyBlock(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@param color Color
function luaBridge.UIBridge.UIMaterialBridge:SetColor(number1, number2, text, color) end

---@param number1 number
---@param number2 number
---@param text string?
---@return Color
function luaBridge.UIBridge.UIMaterialBridge:GetColor(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
function luaBridge.UIBridge.UIMaterialBridge:SetInt(number1, number2, text, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return integer
function luaBridge.UIBridge.UIMaterialBridge:GetInt(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
function luaBridge.UIBridge.UIMaterialBridge:SetFloat(number1, number2, text, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return number
function luaBridge.UIBridge.UIMaterialBridge:GetFloat(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
---@param vector4 Vector4
function luaBridge.UIBridge.UIMaterialBridge:SetVector(number1, number2, text, vector4) end

---@param number1 number
---@param number2 number
---@param text string?
---@return Vector4
function luaBridge.UIBridge.UIMaterialBridge:GetVector(number1, number2, text) end

--- src/bindings/ui/PanelBinding.cpp
---@class luaBridge.UIBridge.UIPanelBridge
luaBridge.UIBridge.UIPanelBridge = {}

---@return luaBridge.UIBridge.UIPanelBridge
function luaBridge.UIBridge.UIPanelBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.showInPanelTool(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.showInPanelToolSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.generateNormals(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.generateNormalsSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.generateUV2(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.generateUV2Set(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.widgetsAreStatic(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.widgetsAreStaticSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.cullWhileDragging(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.cullWhileDraggingSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.alwaysOnScreen(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.alwaysOnScreenSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.anchorOffset(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.anchorOffsetSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.softBorderPadding(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.softBorderPaddingSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.startingRenderQueue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPanelBridge.startingRenderQueueSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UIPanelBridge.drawCallClipRange(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIPanelBridge.drawCallClipRangeSet(number1, number2, number3, number4, number5, number6) end

---@return integer
function luaBridge.UIBridge.UIPanelBridge.nextUnusedDepth() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.GetCanBeAnchored(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIPanelBridge.GetAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPanelBridge.SetAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.depth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPanelBridge.depthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.sortingOrder(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPanelBridge.sortingOrderSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIPanelBridge.width(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIPanelBridge.height(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.halfPixelOffset(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.usedForUI(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.clipCount(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.hasClipping(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.hasCumulativeClipping(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIPanelBridge.clipOffset(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPanelBridge.clipOffsetSet(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UIPanelBridge.baseClipRegion(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIPanelBridge.baseClipRegionSet(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UIPanelBridge.finalClipRegion(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIPanelBridge.clipSoftness(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPanelBridge.clipSoftnessSet(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UIPanelBridge.GetLocalCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UIPanelBridge.GetWorldCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.Invalidate(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
function luaBridge.UIBridge.UIPanelBridge.CalculateFinalAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIPanelBridge.SetRect(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param numberList3 number[]?
---@param numberList4 number[]?
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.IsVisible(number1, number2, numberList1, numberList2, numberList3, numberList4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.IsVisibleWorldPos(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.RebuildAllDrawCalls(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.SetDirty(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.ParentHasChanged(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.SortWidgets(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.Refresh(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@return Vector3
function luaBridge.UIBridge.UIPanelBridge.CalculateConstrainOffset(number1, number2, numberList1, numberList2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIPanelBridge.GetViewSize(number1, number2) end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.UIPlayAnimationBridge
luaBridge.UIBridge.UIPlayAnimationBridge = {}

---@return luaBridge.UIBridge.UIPlayAnimationBridge
function luaBridge.UIBridge.UIPlayAnimationBridge.new() end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPlayAnimationBridge.SetClipName(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIPlayAnimationBridge.GetClipName(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.SetResetOnPlay(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.GetResetOnPlay(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.GetClearSelection(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.SetClearSelection(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPlayAnimationBridge.AddEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlayAnimationBridge.RemoveEventHandler(number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2? boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.Play(number1, number2, on1, on2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPlayAnimationBridge.Sample(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlayAnimationBridge.PlayForward(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlayAnimationBridge.PlayReverse(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlayAnimationBridge.StopAnim(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPlayAnimationBridge.ResumeAnim(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPlayAnimationBridge.SetAnimProgress(number1, number2, text, number3, number4) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.SetLoopEnable(number1, number2, on) end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.UIPlaySoundBridge
luaBridge.UIBridge.UIPlaySoundBridge = {}

---@return luaBridge.UIBridge.UIPlaySoundBridge
function luaBridge.UIBridge.UIPlaySoundBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIPlaySoundBridge.volume(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPlaySoundBridge.volumeSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIPlaySoundBridge.pitch(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPlaySoundBridge.pitchSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPlaySoundBridge.OnHover(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPlaySoundBridge.OnPress(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlaySoundBridge.OnClick(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPlaySoundBridge.OnSelect(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlaySoundBridge.Play(number1, number2) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.UIPopupListBridge
luaBridge.UIBridge.UIPopupListBridge = {}

---@return luaBridge.UIBridge.UIPopupListBridge
function luaBridge.UIBridge.UIPopupListBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetFontSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.SetFontSize(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetBackgroundSprite(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetBackGroundSprite(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetHighlightSprite(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetHighlightSprite(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetPosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.SetPosition(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetAlignment(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.SetAlignment(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return list<string>
function luaBridge.UIBridge.UIPopupListBridge.GetItems(number1, number2) end

---@param number1 number
---@param number2 number
---@param textList string[]?
function luaBridge.UIBridge.UIPopupListBridge.SetItems(number1, number2, textList) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIPopupListBridge.GetPadding(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPopupListBridge.SetPadding(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIPopupListBridge.GetTextColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIPopupListBridge.SetTextColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIPopupListBridge.GetBackgroundColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIPopupListBridge.SetBackgroundColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIPopupListBridge.GetHighlightColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIPopupListBridge.SetHighlightColor(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetIsAnimated(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetIsAnimated(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetIsLocalized(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetIsLocalized(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetSeparatePanel(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetSeparatePanel(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetOverlap(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.SetOverlap(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetOpenOn(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.SetOpenOn(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetKeepValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetKeepValue(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.UIPopupListBridge.GetStartingPosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.UIPopupListBridge.SetStartingPosition(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.AddEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.RemoveEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetIsOpen(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetValue(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.isColliderEnabled(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetSelection(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetSelection(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.Clear(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.AddItem(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.RemoveItem(number1, number2, text) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.Start(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.OnNavigate(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.Close(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.CloseSelf(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.OnClick(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.OnDoubleClick(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.Show(number1, number2) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.UIProgressBarBridge
luaBridge.UIBridge.UIProgressBarBridge = {}

---@return luaBridge.UIBridge.UIProgressBarBridge
function luaBridge.UIBridge.UIProgressBarBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIProgressBarBridge.GetNumberOfSteps(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.SetNumberOfSteps(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.RegistonDragFinished(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.RemoveonDragFinished(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.CallonDragFinished(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.AddEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.RemoveEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIProgressBarBridge.GetFillDirection(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.SetFillDirection(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIProgressBarBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.SetValue(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIProgressBarBridge.GetAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIProgressBarBridge.SetAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on? boolean
function luaBridge.UIBridge.UIProgressBarBridge.Set(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIProgressBarBridge.Start(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIProgressBarBridge.Update(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIProgressBarBridge.ForceUpdate(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIProgressBarBridge.OnPan(number1, number2, number3, number4) end

--- src/bindings/ui/RectBinding.cpp
---@class luaBridge.UIBridge.UIRectBridge
luaBridge.UIBridge.UIRectBridge = {}

---@return luaBridge.UIBridge.UIRectBridge
function luaBridge.UIBridge.UIRectBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIRectBridge.finalAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIRectBridge.finalAlphaSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.isFullyAnchored(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.GetIsAnchoredHorizontally(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.GetIsAnchoredVertically(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.GetCanBeAnchored(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.isAnchored(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIRectBridge.GetAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIRectBridge.SetAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
function luaBridge.UIBridge.UIRectBridge.CalculateFinalAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UIRectBridge.GetLocalCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UIRectBridge.GetWorldCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIRectBridge.Invalidate(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIRectBridge.UpdateAnchors(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIRectBridge.SetScreenRect(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIRectBridge.ResetAnchors(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIRectBridge.ResetAndUpdateAnchors(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIRectBridge.SetRect(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIRectBridge.ParentHasChanged(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIRectBridge.SetAnchorTransform(number1, number2, on) end

--- src/bindings/ui/RectBinding.cpp
---@class luaBridge.UIBridge.UIRootBridge
luaBridge.UIBridge.UIRootBridge = {}

---@return luaBridge.UIBridge.UIRootBridge
function luaBridge.UIBridge.UIRootBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIRootBridge.manualWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIRootBridge.manualWidthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIRootBridge.manualHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIRootBridge.manualHeightSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIRootBridge.minimumHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIRootBridge.minimumHeightSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIRootBridge.maximumHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIRootBridge.maximumHeightSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.fitWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.fitWidthSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.fitHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.fitHeightSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.adjustByDPI(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.adjustByDPISet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.shrinkPortraitUI(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.shrinkPortraitUISet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIRootBridge.activeHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIRootBridge.pixelSizeAdjustment(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
function luaBridge.UIBridge.UIRootBridge.GetPixelSizeAdjustment(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.UIBridge.UIRootBridge.UpdateScale(number1, number2, on) end

---@param text string?
function luaBridge.UIBridge.UIRootBridge.Broadcast(text) end

---@param text string?
---@param value any
function luaBridge.UIBridge.UIRootBridge.BroadcastParam(text, value) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.UIScrollBarBridge
luaBridge.UIBridge.UIScrollBarBridge = {}

---@return luaBridge.UIBridge.UIScrollBarBridge
function luaBridge.UIBridge.UIScrollBarBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIScrollBarBridge.GetScrollValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollBarBridge.SetScrollValue(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIScrollBarBridge.GetBarSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollBarBridge.SetBarSize(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollBarBridge.ForceUpdate(number1, number2) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.UIScrollViewBridge
luaBridge.UIBridge.UIScrollViewBridge = {}

---@return luaBridge.UIBridge.UIScrollViewBridge
function luaBridge.UIBridge.UIScrollViewBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetMovement(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetMovement(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetDragEffect(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetDragEffect(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetRestrictWithinPanel(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetRestrictWithinPanel(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetConstrainOnDrag(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetConstrainOnDrag(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetDisableDragIfFits(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetDisableDragIfFits(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetiOSDragEmulation(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetiOSDragEmulation(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetSmoothDragStart(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetSmoothDragStart(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIScrollViewBridge.GetScrollWheelFactor(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetScrollWheelFactor(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIScrollViewBridge.GetMomentumAmount(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetMomentumAmount(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIScrollViewBridge.GetDampenStrength(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetDampenStrength(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetShowScrollBars(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetShowScrollBars(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIScrollViewBridge.GetCustomMovement(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIScrollViewBridge.SetCustomMovement(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetContentPivot(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.SetContentPivot(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonDragStarted(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonDragStarted(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.CallonDragStarted(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonDragFinished(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonDragFinished(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.CallonDragFinished(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonDragingMoving(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonDragingMoving(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonStoppedMoving(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonStoppedMoving(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetIsDragging(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.canMoveHorizontally(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.canMoveVertically(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.shouldMoveHorizontally(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.shouldMoveVertically(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.CheckScrollbars(number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.RestrictWithinBounds(number1, number2, on1, on2, on3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.DisableSpring(number1, number2) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.UIBridge.UIScrollViewBridge.UpdateScrollbars(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetDragAmount(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.InvalidateBounds(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.ResetPosition(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.UpdatePosition(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.OnScrollBar(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.UIBridge.UIScrollViewBridge.MoveRelative(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.Press(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.Drag(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.Scroll(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.LateUpdate(number1, number2) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.UISliderBridge
luaBridge.UIBridge.UISliderBridge = {}

---@return luaBridge.UIBridge.UISliderBridge
function luaBridge.UIBridge.UISliderBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISliderBridge.isColliderEnabled(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UISliderBridge.GetSliderValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISliderBridge.SetSliderValue(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISliderBridge.GetInverted(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UISliderBridge.SetInverted(number1, number2, on) end

--- src/bindings/ui/SpriteBinding.cpp
---@class luaBridge.UIBridge.UISpriteAnimationBridge
luaBridge.UIBridge.UISpriteAnimationBridge = {}

---@return luaBridge.UIBridge.UISpriteAnimationBridge
function luaBridge.UIBridge.UISpriteAnimationBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.frameIndex(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISpriteAnimationBridge.frameIndexSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.useClientData(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UISpriteAnimationBridge.clientSpritePrefix(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISpriteAnimationBridge.clientLoopStartIndex(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISpriteAnimationBridge.clientLoopEndIndex(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISpriteAnimationBridge.clientLoopIndexDigit(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.frames(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.framesPerSecond(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISpriteAnimationBridge.framesPerSecondSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UISpriteAnimationBridge.namePrefix(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UISpriteAnimationBridge.namePrefixSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.loop(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.loopSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.pixelSnapSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.isPlaying(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteAnimationBridge.RebuildSpriteList(number1, number2) end

---@param text1 string?
---@param text2 string?
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.StrCompAB(text1, text2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteAnimationBridge.Play(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteAnimationBridge.Pause(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteAnimationBridge.ResetToBeginning(number1, number2) end

--- src/bindings/ui/SpriteBinding.cpp
---@class luaBridge.UIBridge.UISpriteBridge
luaBridge.UIBridge.UISpriteBridge = {}

---@return luaBridge.UIBridge.UISpriteBridge
function luaBridge.UIBridge.UISpriteBridge.new() end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UISpriteBridge.spriteName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UISpriteBridge.spriteNameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UISpriteBridge.loadSpriteName(number1, number2, text1, text2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UISpriteBridge.setAtlas(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UISpriteBridge.getAtlasName(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UISpriteBridge.name(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UISpriteBridge.nameSet(number1, number2, text) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISpriteBridge.isValid(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISpriteBridge.applyGradient(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UISpriteBridge.applyGradientSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UISpriteBridge.GetBorder(number1, number2) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UISpriteBridge.GetPixelSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UISpriteBridge.GetMinWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UISpriteBridge.GetMinHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UISpriteBridge.GetDrawingDimensions(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UISpriteBridge.GetPremultipliedAlpha(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteBridge.MakePixelPerfect(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UISpriteBridge.setSpriteType(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UISpriteBridge.getSpriteType(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.UIBridge.UISpriteBridge.SetIconEquipName(number1, number2, text) end

---@overload fun(number1: number, number2: number, number3: number, number4: number, number5: number)
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
---@param number11 number
function luaBridge.UIBridge.UISpriteBridge.SetIconFlowColor(number1, number2, number3, number4, number5, number6, number7, number8, number9, number10, number11) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteBridge.ClearIconFlowEffect(number1, number2) end

--- src/bindings/ui/TextureBinding.cpp
---@class luaBridge.UIBridge.UITextureBridge
luaBridge.UIBridge.UITextureBridge = {}

---@return luaBridge.UIBridge.UITextureBridge
function luaBridge.UIBridge.UITextureBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UITextureBridge.GetPremultipliedAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UITextureBridge.GetBorder(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UITextureBridge.SetBorder(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UITextureBridge.GetDrawingDimensions(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UITextureBridge.fixedAspect(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UITextureBridge.setSize(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UITextureBridge.GetSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UITextureBridge.fixedAspectSet(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITextureBridge.MakePixelPerfect(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITextureBridge.SetMainTextureByPhoto(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on boolean
function luaBridge.UIBridge.UITextureBridge.SetMainTexture(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UITextureBridge.SetUVRect(number1, number2, number3, number4, number5, number6) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.UIToggleBridge
luaBridge.UIBridge.UIToggleBridge = {}

---@return luaBridge.UIBridge.UIToggleBridge
function luaBridge.UIBridge.UIToggleBridge.new() end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIToggleBridge.GetGroup(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIToggleBridge.SetGroup(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetInvertSpriteState(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetInvertSpriteState(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetStartsActive(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetStartsActive(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetInstantTween(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetInstantTween(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetOptionCanBeNone(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetOptionCanBeNone(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIToggleBridge.AddEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIToggleBridge.RemoveEventHandler(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetValue(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetValue(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetIsColliderEnabled(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetIsChecked(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetIsChecked(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2? boolean
function luaBridge.UIBridge.UIToggleBridge.Set(number1, number2, on1, on2) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.UITweenerBridge
luaBridge.UIBridge.UITweenerBridge = {}

---@return luaBridge.UIBridge.UITweenerBridge
function luaBridge.UIBridge.UITweenerBridge.new() end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UITweenerBridge.delay(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITweenerBridge.delaySet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UITweenerBridge.duration(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITweenerBridge.durationSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UITweenerBridge.tweenGroup(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITweenerBridge.tweenGroupSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITweenerBridge.tweenStyleSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITweenerBridge.ResetToBeginning(number1, number2) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.UIBridge.UITweenerBridge.Play(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITweenerBridge.PlayForward(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITweenerBridge.PlayReverse(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITweenerBridge.AddEventHandler(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITweenerBridge.RemoveEventHandler(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITweenerBridge.SetStartToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITweenerBridge.SetEndToCurrentValue(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UITweenerBridge.GetMethod(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UITweenerBridge.SetMethod(number1, number2, number3) end

--- src/bindings/ui/WidgetBinding.cpp
---@class luaBridge.UIBridge.UIWidgetBridge
luaBridge.UIBridge.UIWidgetBridge = {}

---@return luaBridge.UIBridge.UIWidgetBridge
function luaBridge.UIBridge.UIWidgetBridge.new() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.autoResizeBoxCollider(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.autoResizeBoxColliderSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.hideIfOffScreen(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.hideIfOffScreenSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.aspectRatio(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.aspectRatioSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.fillGeometry(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.fillGeometrySet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.isForceRayHit(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.isForceRayHitSet(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.pivotSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIWidgetBridge.GetPivot(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.width(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.height(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.widthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.heightSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIWidgetBridge.SetDimensions(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@return Color
function luaBridge.UIBridge.UIWidgetBridge.color(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIWidgetBridge.SetColor(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.GetAlpha(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.SetAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.CalculateFinalAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.CalculateCumulativeAlpha(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.isVisible(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.hasVertices(number1, number2) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.GetGrayState(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.depth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.depthSet(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.raycastDepth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.SetChildrenDepth(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWidgetBridge.AddChildrenDepth(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UIWidgetBridge.GetLocalCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@return list<Vector3>
function luaBridge.UIBridge.UIWidgetBridge.GetWorldCorners(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.UIWidgetBridge.GetLocalSize(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.UIWidgetBridge.localCenter(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.UIBridge.UIWidgetBridge.worldCenter(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UIWidgetBridge.GetDrawingDimensions(number1, number2) end

---@param number1 number
---@param number2 number
---@return Vector4
function luaBridge.UIBridge.UIWidgetBridge.GetBorder(number1, number2) end

---@param number1 number
---@param number2 number
---@param numberList number[]?
function luaBridge.UIBridge.UIWidgetBridge.SetBorder(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.UIBridge.UIWidgetBridge.SetRect(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.hasBoxCollider(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.ResizeCollider(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.GetMinWidth(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.GetMinHeight(number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2 boolean
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.UpdateVisibility(number1, number2, on1, on2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.UpdateTransform(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.UpdateGeometry(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.Invalidate(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.SetDirty(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.MarkAsChanged(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.RemoveFromPanel(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.CheckLayer(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.ParentHasChanged(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.MakePixelPerfect(number1, number2) end

--- src/bindings/ui/ListBinding.cpp
---@class luaBridge.UIBridge.UIWrapContentBridge
luaBridge.UIBridge.UIWrapContentBridge = {}

---@return luaBridge.UIBridge.UIWrapContentBridge
function luaBridge.UIBridge.UIWrapContentBridge.new() end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWrapContentBridge.SortAlphabetically(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIWrapContentBridge.RegOnInitializeItem(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWrapContentBridge.UnRegOnInitializeItem(number1, number2) end

--- src/bindings/common/UrlTextures.cpp
---@class luaBridge.UIBridge.UrlLoadTextureBridge
luaBridge.UIBridge.UrlLoadTextureBridge = {}

---@return luaBridge.UIBridge.UrlLoadTextureBridge
function luaBridge.UIBridge.UrlLoadTextureBridge.new() end

---@param text string?
---@param number1? number
---@param number2? number
---@param number3? number
function luaBridge.UIBridge.UrlLoadTextureBridge.LoadTextureByUrl(text, number1, number2, number3) end

---@param text string?
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UrlLoadTextureBridge.SetTextureByUITexturenId(text, number1, number2) end

---@param text string?
---@return integer
function luaBridge.UIBridge.UrlLoadTextureBridge.GetTextureWidthByUrl(text) end

---@param text string?
---@return integer
function luaBridge.UIBridge.UrlLoadTextureBridge.GetTextureHeightByUrl(text) end

---@param text string?
function luaBridge.UIBridge.UrlLoadTextureBridge.StopLoadCompleteByUrl(text) end

---@param text string?
function luaBridge.UIBridge.UrlLoadTextureBridge.StopLoadAndDestoryByUrl(text) end

--- src/bindings/ui/JoystickBinding.cpp
---@class luaBridge.joystick.JoystickBridge
luaBridge.joystick.JoystickBridge = {}

---@return Vector3
function luaBridge.joystick.JoystickBridge.GetMoveDir() end

---@return integer
function luaBridge.joystick.JoystickBridge.GetCurFingerId() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.joystick.JoystickBridge.TouchDragProcess(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.joystick.JoystickBridge.ClickBegin(number1, number2, number3, number4) end

function luaBridge.joystick.JoystickBridge.SetPos() end

---@param number number
function luaBridge.joystick.JoystickBridge.ResetIfRelease(number) end

---@return Vector2
function luaBridge.joystick.JoystickBridge.GetDirXY() end

---@return number
function luaBridge.joystick.JoystickBridge.GetThumbX() end

---@return number
function luaBridge.joystick.JoystickBridge.GetThumbY() end

---@return boolean
function luaBridge.joystick.JoystickBridge.IsDraging() end

---@return number
function luaBridge.joystick.JoystickBridge.GetMoveRate() end

---@return luaBridge.joystick.JoystickBridge
function luaBridge.joystick.JoystickBridge.new() end

--- src/bindings/ui/ResFacadeBinding.cpp
---@class luaBridge.load.UIResFacade
---@field CSHAPE_CALL_ID number
---@field inst luaBridge.load.UIResFacade
---@field pathDic table<string, userdata>
---@field DelayToUnLoad number
luaBridge.load.UIResFacade = {}

---@param address userdata?
function luaBridge.load.UIResFacade:StoreResCell(address) end

---@param text string?
---@return integer
function luaBridge.load.UIResFacade.GetResId(text) end

---@param text string?
---@param on? boolean
---@return boolean
function luaBridge.load.UIResFacade.HasResByPath(text, on) end

---@param text string?
---@return boolean
function luaBridge.load.UIResFacade.IsResLoaded(text) end

---@param text string?
---@return integer
function luaBridge.load.UIResFacade.GetNewFindId(text) end

---@param number number
---@return userdata
function luaBridge.load.UIResFacade:GetResCell(number) end

---@param number number
---@return CCore.PrefabBinder.PrefabBinder
function luaBridge.load.UIResFacade.GetBinderByFindId(number) end

---@param number number
---@return Node
function luaBridge.load.UIResFacade.GetObjByFindId(number) end

---@param node Node?
---@return integer
function luaBridge.load.UIResFacade:CreateCellByGameObject(node) end

---@param number number
function luaBridge.load.UIResFacade.DestoryStoryObject(number) end

---@param number1 number
---@param number2 number
---@return Node
function luaBridge.load.UIResFacade.GetObjByFindIdAndComponentID(number1, number2) end

---@param number number
---@return Texture
function luaBridge.load.UIResFacade.GetTextureByFindId(number) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param textList string[]?
---@param on2 boolean
---@param number3 number
function luaBridge.load.UIResFacade.LoadByPath(number1, number2, on1, textList, on2, number3) end

---@param uiResFacade luaBridge.load.UIResFacade?
---@param number1 number
---@param number2 number
---@param on1 boolean
---@param textList string[]?
---@param on2 boolean
---@return integer
function luaBridge.load.UIResFacade.LoadByPathWithAutoUid(uiResFacade, number1, number2, on1, textList, on2) end

---@param uiResFacade luaBridge.load.UIResFacade?
---@param textList string[]?
---@param callback function?
---@param on? boolean
function luaBridge.load.UIResFacade.ShapeLoad(uiResFacade, textList, callback, on) end

---@param callback function?
function luaBridge.load.UIResFacade:UnloadShapeLoad(callback) end

---@param address1 userdata?
---@param address2 userdata?
---@param number number
function luaBridge.load.UIResFacade:MainPanelLoaded(address1, address2, number) end

---@param address userdata?
function luaBridge.load.UIResFacade:AllResLoadComplete(address) end

---@param number number
function luaBridge.load.UIResFacade.Unload(number) end

---@param text string?
function luaBridge.load.UIResFacade.DestroyResource(text) end

---@param number number
function luaBridge.load.UIResFacade.DestroyResourcesByUid(number) end

---@param number number
---@param on? boolean
function luaBridge.load.UIResFacade:ExeDestroyResourcesByUid(number, on) end

---@param number number
---@return boolean
function luaBridge.load.UIResFacade.DestroyObject(number) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@param on boolean
---@param number4 number
---@param number5 number
function luaBridge.load.UIResFacade.SetItemIcon(number1, number2, text, number3, on, number4, number5) end

---@param number number
---@param text string?
function luaBridge.load.UIResFacade.AddIconTypeAtlas(number, text) end

---@param number number
function luaBridge.load.UIResFacade:CacheCurrentState(number) end

---@param number number
function luaBridge.load.UIResFacade:CompareCurrentState(number) end

---@return luaBridge.load.UIResFacade
function luaBridge.load.UIResFacade.new() end

--- src/bindings/ui/ShowFacadeBinding.cpp
---@class luaBridge.load.UIShowFacade
---@field uirootComponent Tessark.CommonSystem.UICommon.UI.UIRoot
---@field panelTween userdata
---@field screenTween Node
---@field globalCollider Node
---@field leftAdaptNode Node
---@field rightAdaptNode Node
---@field UpAlert number
---@field Effect number
---@field Msg number
---@field Tip number
---@field Alert number
---@field Story number
---@field MainUI number
---@field Photograph number
---@field NpcTalkUI number
---@field DefaultUI number
---@field Head number
---@field MiracleUIEffect number
---@field PhotoHide number
---@field DragDrop number
---@field HidePool number
---@field inst luaBridge.load.UIShowFacade
---@field LayerDepth table<integer, integer>
luaBridge.load.UIShowFacade = {}

function luaBridge.load.UIShowFacade.CancelAlertClick() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param on1 boolean
---@param on2 boolean
---@param text string?
---@param on3 boolean
---@param on4 boolean
---@param on5 boolean
---@param on6 boolean
---@param on7 boolean
---@param number7 number
---@param number8 number
---@param number9 number
---@param on8? boolean
function luaBridge.load.UIShowFacade.OpenView(number1, number2, number3, number4, number5, number6, on1, on2, text, on3, on4, on5, on6, on7, number7, number8, number9, on8) end

---@param address userdata?
---@param on boolean
function luaBridge.load.UIShowFacade:DealMaskOrDefaultLayerVisible(address, on) end

---@param number number
---@param on? boolean
function luaBridge.load.UIShowFacade.ReShowView(number, on) end

---@param number number
---@return string
function luaBridge.load.UIShowFacade:GetAllMaxDepth(number) end

---@param number number
function luaBridge.load.UIShowFacade.SetPanelToTopDepth(number) end

---@param number1 number
---@param number2 number
function luaBridge.load.UIShowFacade.SetChildDepth(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.load.UIShowFacade.SetChildDepthByOffset(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.load.UIShowFacade.ChangeDepthValue(number1, number2, number3) end

---@param number number
function luaBridge.load.UIShowFacade.HideView(number) end

---@param number number
---@param on1? boolean
---@param on2? boolean
function luaBridge.load.UIShowFacade.CloseView(number, on1, on2) end

---@param number number
function luaBridge.load.UIShowFacade:DestoryComp(number) end

---@return boolean
function luaBridge.load.UIShowFacade.GetCurMaskState() end

---@return boolean
function luaBridge.load.UIShowFacade.GetMaskChangeState() end

---@param node Node?
---@param on boolean
---@return integer
function luaBridge.load.UIShowFacade.GetUIParentIdByObj(node, on) end

---@param number number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.load.UIShowFacade:SetLayerVisible(number, on1, on2, on3) end

---@param uiShowFacade luaBridge.load.UIShowFacade?
---@param number number
---@param on boolean
---@param numberList? number[]?
function luaBridge.load.UIShowFacade.LayerIsShowInCamera(uiShowFacade, number, on, numberList) end

---@param number number
---@param on boolean
function luaBridge.load.UIShowFacade:GameObjectIsShowInCamera(number, on) end

---@param number number
---@return integer
function luaBridge.load.UIShowFacade.GetLayerMaxDepth(number) end

---@param number number
---@return Transform
function luaBridge.load.UIShowFacade:GetLayer(number) end

---@param transform Transform?
---@return integer
function luaBridge.load.UIShowFacade:GetLayerByTf(transform) end

---@param number number
---@param on1? boolean
---@param on2? boolean
function luaBridge.load.UIShowFacade.SetHeadPanelParent(number, on1, on2) end

---@param on boolean
function luaBridge.load.UIShowFacade.SetHideLayerEnable(on) end

---@param number number
---@return integer
function luaBridge.load.UIShowFacade.GetObjRootPanelDepth(number) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.load.UIShowFacade.SetParentToLayer(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param on boolean
---@return integer
function luaBridge.load.UIShowFacade.GetUIParentId(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param text string?
---@param on1? boolean
---@param on2? boolean
---@param number4? number
function luaBridge.load.UIShowFacade.SetParentTran(number1, number2, number3, text, on1, on2, number4) end

---@param number1 number
---@param number2 number
function luaBridge.load.UIShowFacade.HideGameObject(number1, number2) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.load.UIShowFacade.SetBoxColliderThrough(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.load.UIShowFacade.SetFullScreenColliderMask(number1, number2, on) end

---@param address userdata?
function luaBridge.load.UIShowFacade:RegistFakeCloseUI(address) end

---@param number number
---@return boolean
function luaBridge.load.UIShowFacade:RemoveFakeCloseUI(number) end

---@return integer
function luaBridge.load.UIShowFacade.rootManualWidth() end

---@return integer
function luaBridge.load.UIShowFacade.rootManualHeight() end

---@return Vector3
function luaBridge.load.UIShowFacade.GetUIRootPosition() end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.load.UIShowFacade.SetUICameraLocalPosition(number1, number2, number3) end

---@return boolean
function luaBridge.load.UIShowFacade:CanOpAnchors() end

---@param number number
function luaBridge.load.UIShowFacade.InitRoot(number) end

function luaBridge.load.UIShowFacade.SetUseNotchView() end

function luaBridge.load.UIShowFacade:MoveAnchors() end

function luaBridge.load.UIShowFacade:ResetAdaptNode() end

---@param on boolean
function luaBridge.load.UIShowFacade.SetRockerVisible(on) end

function luaBridge.load.UIShowFacade:UpdateAnchorsWhenFocus() end

---@param number number
function luaBridge.load.UIShowFacade.ScreenFadeIn(number) end

---@param number number
function luaBridge.load.UIShowFacade.ScreenFadeOut(number) end

function luaBridge.load.UIShowFacade.ShowGlobalCollider() end

function luaBridge.load.UIShowFacade.HideGlobalCollider() end

function luaBridge.load.UIShowFacade:ResetScreenInitInfo() end

---@param number number
---@param on boolean
function luaBridge.load.UIShowFacade.SetDirVisible(number, on) end

function luaBridge.load.UIShowFacade.RemoveAllSingleDirectionAnim() end

---@param number number
---@param on boolean
function luaBridge.load.UIShowFacade.PlaySingleDirectionAnim(number, on) end

---@param number number
function luaBridge.load.UIShowFacade.RemoveSingleDirectionAnim(number) end

---@return boolean
function luaBridge.load.UIShowFacade.IsPlayingTween() end

---@param on boolean
function luaBridge.load.UIShowFacade.PlayMainUIAnim(on) end

---@return boolean
function luaBridge.load.UIShowFacade.IsMainUIPlayOut() end

---@return boolean
function luaBridge.load.UIShowFacade.IsAllDefaultUIHide() end

---@return boolean
function luaBridge.load.UIShowFacade.IsAnyDefaultUIHide() end

---@param number number
---@return boolean
function luaBridge.load.UIShowFacade.IsSingleDirectionHide(number) end

---@return list<integer>
function luaBridge.load.UIShowFacade.GetAllHideUIDirection() end

---@return luaBridge.load.UIShowFacade
function luaBridge.load.UIShowFacade.new() end

--- src/bindings/client/LogsBinding.cpp
---@class luaBridge.log.BridgeDebuger
---@field EnableLog boolean
---@field LOG_MESSAGE boolean
luaBridge.log.BridgeDebuger = {}

---@param text string?
---@param on boolean
function luaBridge.log.BridgeDebuger.Log(text, on) end

---@param text string?
function luaBridge.log.BridgeDebuger.LogError(text) end

---@param text string?
function luaBridge.log.BridgeDebuger.LogWarning(text) end

---@param text string?
function luaBridge.log.BridgeDebuger.LogEditWarning(text) end

---@param on boolean
function luaBridge.log.BridgeDebuger.SetVexelLoggerEnable(on) end

---@return luaBridge.log.BridgeDebuger
function luaBridge.log.BridgeDebuger.new() end

--- src/bindings/manager/WorldBinding.cpp
---@class luaBridge.manager.CustomResourceBridgeManager
luaBridge.manager.CustomResourceBridgeManager = {}

---@param text string?
---@return boolean
function luaBridge.manager.CustomResourceBridgeManager.LoadCustomResource(text) end

---@return luaBridge.manager.CustomResourceBridgeManager
function luaBridge.manager.CustomResourceBridgeManager.new() end

--- src/bindings/manager/CutSceneBinding.cpp
---@class luaBridge.manager.CutSceneBridgeManager
luaBridge.manager.CutSceneBridgeManager = {}

---@param textList string[]?
---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
function luaBridge.manager.CutSceneBridgeManager.ActiveCutScenes(textList, number1, number2, number3, on, number4, number5, number6, number7, number8, number9, number10) end

---@param text string?
---@param number? number
function luaBridge.manager.CutSceneBridgeManager.LoadCutSceneResource(text, number) end

---@param textList string[]?
---@param number? number
function luaBridge.manager.CutSceneBridgeManager.LoadCutSceneListResource(textList, number) end

---@param text string?
function luaBridge.manager.CutSceneBridgeManager.DestoryCutSceneResource(text) end

---@param textList string[]?
function luaBridge.manager.CutSceneBridgeManager.DestoryCutSceneListResource(textList) end

function luaBridge.manager.CutSceneBridgeManager.PauseCutScene() end

function luaBridge.manager.CutSceneBridgeManager.ResumeCutScene() end

---@param on boolean
function luaBridge.manager.CutSceneBridgeManager.StopCutScene(on) end

function luaBridge.manager.CutSceneBridgeManager.Stop() end

---@return boolean
function luaBridge.manager.CutSceneBridgeManager.IsInCutSceneMode() end

---@return luaBridge.manager.CutSceneBridgeManager
function luaBridge.manager.CutSceneBridgeManager.new() end

--- src/bindings/manager/WorldBinding.cpp
---@class luaBridge.manager.DPItemBridgeManager
luaBridge.manager.DPItemBridgeManager = {}

---@param number number
function luaBridge.manager.DPItemBridgeManager.CreateItem(number) end

---@param number number
function luaBridge.manager.DPItemBridgeManager.Release(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DPItemBridgeManager.SetPos(number1, number2, number3, number4) end

---@return luaBridge.manager.DPItemBridgeManager
function luaBridge.manager.DPItemBridgeManager.new() end

--- src/bindings/manager/DisplayBinding.cpp
---@class luaBridge.manager.DisplayBridgeManager
luaBridge.manager.DisplayBridgeManager = {}

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param on1 boolean
---@param on2 boolean
---@param number6? number
---@param number7? number
---@param number8? number
---@param number9? number
---@param number10? number
---@param on3? boolean
---@param on4? boolean
---@return integer
function luaBridge.manager.DisplayBridgeManager.CreateDisplayObject(number1, number2, number3, number4, number5, on1, on2, number6, number7, number8, number9, number10, on3, on4) end

---@param number number
---@return Tessark.ObjectSystem.CoreObject.DisplayObject
function luaBridge.manager.DisplayBridgeManager.GetDisplayObject(number) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.DeleteDisplayObject(number) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.isNullObj(number) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsInited(number) end

---@param number number
---@return integer
function luaBridge.manager.DisplayBridgeManager.GetDisplayHandle(number) end

---@param number number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetDisplayImportant(number, on) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsDisplayImportant(number) end

function luaBridge.manager.DisplayBridgeManager.DisableCorvaShieldStrategy() end

---@param displayObject Tessark.ObjectSystem.CoreObject.DisplayObject?
---@param number number
---@param value any
function luaBridge.manager.DisplayBridgeManager.DisplayObjectInitedCallback(displayObject, number, value) end

---@param displayObject Tessark.ObjectSystem.CoreObject.DisplayObject?
---@param number number
function luaBridge.manager.DisplayBridgeManager.DisplayObjectDestroyCallback(displayObject, number) end

---@param vector3 Vector3
---@param number number
---@param value any
function luaBridge.manager.DisplayBridgeManager.DisplayObjectMoveEndCallback(vector3, number, value) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.DisplayBridgeManager.SetDisplayObject(number1, number2, number3) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsCanBindLuaObj(number) end

---@param number number
---@param values table?
function luaBridge.manager.DisplayBridgeManager.BindLua(number, values) end

---@param number1 number
---@param text string?
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.ShowGUI(number1, text, number2, number3, number4) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsShow(number) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsShowing(number) end

---@param number number
---@param on? boolean
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsDisplayReallyShow(number, on) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.GetDisPlayVisible(number) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsVisibleAndShow(number) end

---@param number number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetVisible(number, on) end

---@param number number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetShow(number, on) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.GetShield(number) end

---@param number number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetShield(number, on) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.DisplayBridgeManager.SetPos(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.SetPosXYZ(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return Vector3
function luaBridge.manager.DisplayBridgeManager.GetPosValue(number1, number2, number3, number4) end

---@param number number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.manager.DisplayBridgeManager.GetPosValueXYZ(number, unused1, unused2, unused3) end

---@param number number
---@param vector3 Vector3
function luaBridge.manager.DisplayBridgeManager.GetPosValueRef(number, vector3) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetHeightOffset(number1, number2) end

---@param number number
---@return number
function luaBridge.manager.DisplayBridgeManager.GetHeadNameHeight(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetSize(number1, number2) end

---@param number number
---@return number
function luaBridge.manager.DisplayBridgeManager.GetDirection(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetDirection(number1, number2) end

---@param number number
---@return Vector3
function luaBridge.manager.DisplayBridgeManager.GetDirectionXYZ(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.SetDirectionXYZ(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.SetEuler(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.DisplayBridgeManager.RotateTo(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.DisplayBridgeManager.RotateByDir(number1, number2, number3, number4, number5) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.StopRotate(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetMoveSpeed(number1, number2) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.StopMove(number) end

---@param number number
---@return boolean
function luaBridge.manager.DisplayBridgeManager.IsInPathing(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetColor(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.SetVecColor(number1, number2, number3, number4) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.ResetColor(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.ForceSetAlpha(number1, number2) end

---@param number1 number
---@param on boolean
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetCastOutline(number1, on, numberList1, numberList2, number2) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetLayer(number1, number2) end

---@param text string?
---@return integer
function luaBridge.manager.DisplayBridgeManager.GetShaderPropertyID(text) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param on? boolean
function luaBridge.manager.DisplayBridgeManager.SetPropertyColor(number1, number2, number3, number4, number5, number6, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param on? boolean
function luaBridge.manager.DisplayBridgeManager.SetPropertyVector4(number1, number2, number3, number4, number5, number6, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on? boolean
function luaBridge.manager.DisplayBridgeManager.SetPropertyValue(number1, number2, number3, on) end

---@param number1 number
---@param text1 string?
---@param text2 string?
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.DisplayBridgeManager.SetMaterialProperty(number1, text1, text2, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.manager.DisplayBridgeManager.ChangeDisplayMaterial(number1, number2, text) end

---@param number number
---@param text string?
function luaBridge.manager.DisplayBridgeManager.ChangeDisplayMaterialNoBone(number, text) end

---@param number number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetCastShadow(number, on) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.DisableShadow(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetPhotoShadowHeight(number1, number2) end

---@param number1 number
---@param text string?
---@param number2 number
---@param on? boolean
---@return boolean
function luaBridge.manager.DisplayBridgeManager.ChangeEquipment(number1, text, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.RemoveEquipment(number1, number2) end

---@param number1 number
---@param number2 number
---@return string
function luaBridge.manager.DisplayBridgeManager.GetDefaultEquipByBoneName(number1, number2) end

---@param number1 number
---@param number2 number
---@param text string?
---@param on1 boolean
---@param number3 number
---@param on2 boolean
---@param number4 number
---@param number5 number
---@param number6 number
---@param on3 boolean
---@return boolean
function luaBridge.manager.DisplayBridgeManager.AttachByInfo(number1, number2, text, on1, number3, on2, number4, number5, number6, on3) end

---@param number1 number
---@param number2 number
---@param text string?
---@return boolean
function luaBridge.manager.DisplayBridgeManager.DetachObject(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetAttachVisible(number1, number2, text, on) end

---@param number1 number
---@param number2 number
---@param text string?
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.DisplayBridgeManager.SetAttachObjectColor(number1, number2, text, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.manager.DisplayBridgeManager.ResetAttachObjectColor(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.SetAttachDisplayColor(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on? boolean
function luaBridge.manager.DisplayBridgeManager.AddRefObject(number1, number2, number3, on) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.RemoveRefObject(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.PlayAnim(number1, number2, number3, on) end

---@param number number
---@return number
function luaBridge.manager.DisplayBridgeManager.GetAnimationRate(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetAnimationRate(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.DisplayBridgeManager.SetAnimationPercent(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.manager.DisplayBridgeManager.GetAnimLifeTime(number1, number2) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.SetAniCullingAlwaysType(number) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.SetAniCullingBaseType(number) end

---@param number1 number
---@param number2 number
---@param number3? number
---@param number4? number
---@param number5? number
---@param number6? number
function luaBridge.manager.DisplayBridgeManager.PassEvent(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4? number
---@param number5? number
function luaBridge.manager.DisplayBridgeManager.PassEventToBone(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2? number
function luaBridge.manager.DisplayBridgeManager.ReSetEvent(number1, number2) end

---@param number number
---@return integer
function luaBridge.manager.DisplayBridgeManager.GetCurAniEventLeaf(number) end

---@param number number
---@return number
function luaBridge.manager.DisplayBridgeManager.GetAnimationProcess(number) end

---@param number1 number
---@param on boolean
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetUseAnimationEventTree(number1, on, number2) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetRootAnimClip(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return luaBridge.UIBridge.PickResultVo
function luaBridge.manager.DisplayBridgeManager.GetPickResult(number1, number2, number3) end

---@param value any
---@return luaBridge.UIBridge.PickResultVo
function luaBridge.manager.DisplayBridgeManager.GetPickResultVo(value) end

---@return list<luaBridge.UIBridge.PickResultVo>
function luaBridge.manager.DisplayBridgeManager.GetPickResultList() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.DisplayBridgeManager.SetPickResult(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetPickWeight(number1, number2) end

---@param number number
---@param on boolean
function luaBridge.manager.DisplayBridgeManager.SetCanPick(number, on) end

---@param numberList number[]?
---@param text string?
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.DisplayBridgeManager.SetFlowEffect(numberList, text, number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetElementGroupLimit(number1, number2) end

---@param number? number
function luaBridge.manager.DisplayBridgeManager.ClearElementGroupLimit(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.DisplayBridgeManager.SetElementItemLimit(number1, number2) end

---@return luaBridge.manager.DisplayBridgeManager
function luaBridge.manager.DisplayBridgeManager.new() end

--- src/bindings/manager/InputBinding.cpp
---@class luaBridge.manager.DragBridgeManager
---@field currentDragIdx integer
---@field beginX integer
---@field beginY integer
---@field lastMouseX integer
---@field lastMouseY integer
---@field idx integer
---@field loopId integer
---@field DragDic table<integer, CCore.Drag.DragInfo>
---@field beginTargetX integer
---@field beginTargetY integer
luaBridge.manager.DragBridgeManager = {}

---@param numberList1 number[]?
---@param numberList2 number[]?
---@return integer
function luaBridge.manager.DragBridgeManager.RegDrag(numberList1, numberList2) end

---@param number number
---@param dragInfo CCore.Drag.DragInfo?
function luaBridge.manager.DragBridgeManager.UpdateDragDic(number, dragInfo) end

function luaBridge.manager.DragBridgeManager.Clear() end

---@param number1 number
---@param number2 number
function luaBridge.manager.DragBridgeManager.StartDrag(number1, number2) end

---@param vector4 Vector4
---@return boolean
function luaBridge.manager.DragBridgeManager.EqualToZero(vector4) end

---@param number number
function luaBridge.manager.DragBridgeManager.UnregDrag(number) end

function luaBridge.manager.DragBridgeManager.DoEndDragHandler() end

---@return luaBridge.manager.DragBridgeManager
function luaBridge.manager.DragBridgeManager.new() end

--- src/bindings/manager/ElementBinding.cpp
---@class luaBridge.manager.ElementBridgeManager
luaBridge.manager.ElementBridgeManager = {}

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
---@param number11 number
---@param on1 boolean
---@param number12 number
---@param number13 number
---@param number14 number
---@param number15 number
---@param number16 number
---@param number17 number
---@param on2 boolean
---@param number18 number
---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param text4 string?
---@param on3 boolean
---@param text5 string?
---@param number19 number
---@param number20 number
---@param number21 number
---@param number22 number
---@param number23 number
---@param on4 boolean
---@param number24 number
---@param number25 number
---@param number26 number
---@param number27 number
---@param text6 string?
---@return integer
function luaBridge.manager.ElementBridgeManager.CreateElementCombine(number1, number2, number3, number4, number5, number6, number7, number8, number9, number10, number11, on1, number12, number13, number14, number15, number16, number17, on2, number18, text1, text2, text3, text4, on3, text5, number19, number20, number21, number22, number23, on4, number24, number25, number26, number27, text6) end

---@return string
function luaBridge.manager.ElementBridgeManager.PrintElementDetail() end

---@param number number
---@param on? boolean
function luaBridge.manager.ElementBridgeManager.DeleteElementCombine(number, on) end

---@param elementCombineParam Tessark.ElementCombineSystem.ElementCombineParam?
function luaBridge.manager.ElementBridgeManager.ElementPlayEndCallback(elementCombineParam) end

---@param number1 number
---@param elementCombineParam Tessark.ElementCombineSystem.ElementCombineParam?
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.manager.ElementBridgeManager.ElementBeAttackedCallback(number1, elementCombineParam, number2, number3) end

---@param number1 number
---@param elementCombineParam Tessark.ElementCombineSystem.ElementCombineParam?
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.manager.ElementBridgeManager.ElementConfigTimeHitTargetCallback(number1, elementCombineParam, number2, number3) end

---@param value any
---@param number number
function luaBridge.manager.ElementBridgeManager.ElementAEventEndCallback(value, number) end

---@param number number
---@return string
function luaBridge.manager.ElementBridgeManager.GetElementName(number) end

---@return luaBridge.manager.ElementBridgeManager
function luaBridge.manager.ElementBridgeManager.new() end

--- src/bindings/manager/WorldBinding.cpp
---@class luaBridge.manager.EmptyDisplayObjectBridge
luaBridge.manager.EmptyDisplayObjectBridge = {}

---@param number1 number
---@param text string?
---@param vector31 Vector3
---@param vector32 Vector3
---@param number2 number
function luaBridge.manager.EmptyDisplayObjectBridge.AttachObject(number1, text, vector31, vector32, number2) end

---@param number number
---@param text string?
function luaBridge.manager.EmptyDisplayObjectBridge.DetachObject(number, text) end

---@param number1 number
---@param number2 number
---@param vector31 Vector3
---@param vector32 Vector3
---@param number3 number
---@return integer
function luaBridge.manager.EmptyDisplayObjectBridge.AttachDisplayObject(number1, number2, vector31, vector32, number3) end

---@param number number
function luaBridge.manager.EmptyDisplayObjectBridge.RemoveAttachedDisplayObject(number) end

---@param number1 number
---@param number2 number
function luaBridge.manager.EmptyDisplayObjectBridge.SetSize(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.EmptyDisplayObjectBridge.setPosXYZ(number1, number2, number3, number4) end

---@return luaBridge.manager.EmptyDisplayObjectBridge
function luaBridge.manager.EmptyDisplayObjectBridge.new() end

--- src/bindings/manager/MediaBinding.cpp
---@class luaBridge.manager.MovieBridgeManager
luaBridge.manager.MovieBridgeManager = {}

---@param text string?
---@param number number
---@param on1 boolean
---@param on2 boolean
function luaBridge.manager.MovieBridgeManager.PlayVideo(text, number, on1, on2) end

---@param text string?
function luaBridge.manager.MovieBridgeManager.InitVideo(text) end

function luaBridge.manager.MovieBridgeManager.SkipMovie() end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.manager.MovieBridgeManager.PlayUIVideo(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.manager.MovieBridgeManager.PlayUIVideoFullPath(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.MovieBridgeManager.SetVidoVolume(number1, number2, number3) end

---@return luaBridge.manager.MovieBridgeManager
function luaBridge.manager.MovieBridgeManager.new() end

--- src/bindings/manager/OriginSceneBinding.cpp
---@class luaBridge.manager.OriginSceneBridgeManager
luaBridge.manager.OriginSceneBridgeManager = {}

---@param text string?
---@param number number
function luaBridge.manager.OriginSceneBridgeManager.LoadScene(text, number) end

function luaBridge.manager.OriginSceneBridgeManager.UnloadScene() end

---@param number1 number
---@param number2 number
function luaBridge.manager.OriginSceneBridgeManager.InitShowCreateRole(number1, number2) end

function luaBridge.manager.OriginSceneBridgeManager.SetChosePlayerShow() end

---@param number number
function luaBridge.manager.OriginSceneBridgeManager.Select(number) end

---@param text string?
function luaBridge.manager.OriginSceneBridgeManager.PlayRoleAnima(text) end

---@param text string?
function luaBridge.manager.OriginSceneBridgeManager.InitSubPackage(text) end

---@param number number
---@param text string?
function luaBridge.manager.OriginSceneBridgeManager.SetIntState(number, text) end

---@param text string?
function luaBridge.manager.OriginSceneBridgeManager.PlayCameraAnima(text) end

---@return luaBridge.manager.OriginSceneBridgeManager
function luaBridge.manager.OriginSceneBridgeManager.new() end

--- src/bindings/manager/WorldBinding.cpp
---@class luaBridge.manager.PhotoBridgeManager
luaBridge.manager.PhotoBridgeManager = {}

---@param number1 number
---@param number2 number
function luaBridge.manager.PhotoBridgeManager.OnReSize(number1, number2) end

---@param number number
function luaBridge.manager.PhotoBridgeManager.ActiveStage(number) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.PhotoBridgeManager.DeactiveStage(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.manager.PhotoBridgeManager.UseBackground(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.PhotoBridgeManager.SetDirection(number1, number2, number3) end

---@param number number
---@param vector3 Vector3
function luaBridge.manager.PhotoBridgeManager.SetStageCameraPosition(number, vector3) end

---@param number number
---@return Vector3
function luaBridge.manager.PhotoBridgeManager.GetStageCameraPosition(number) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.PhotoBridgeManager.SetWorldRotation(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.manager.PhotoBridgeManager.SetWorldRotation_IgnoreDefaultYRot(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.PhotoBridgeManager.SetDisplayObject(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.PhotoBridgeManager.SetEmptyDisplayObject(number1, number2, number3) end

---@param number1 number
---@param number2 number
function luaBridge.manager.PhotoBridgeManager.DeleteEmptyDisplayObject(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.manager.PhotoBridgeManager.ResetDisplay(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.manager.PhotoBridgeManager.SetLayer(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.manager.PhotoBridgeManager.SetStagePosition(number1, number2, number3) end

---@param number number
---@return integer
function luaBridge.manager.PhotoBridgeManager.GetStageWorldType(number) end

---@param number number
---@return RenderTexture
function luaBridge.manager.PhotoBridgeManager.GetTarget(number) end

---@param number number
---@return integer
function luaBridge.manager.PhotoBridgeManager.GetHeight(number) end

---@param number number
---@return integer
function luaBridge.manager.PhotoBridgeManager.GetWidth(number) end

---@param number1 number
---@param number2 number
---@return number
function luaBridge.manager.PhotoBridgeManager.GetDisplayHeight(number1, number2) end

---@return luaBridge.manager.PhotoBridgeManager
function luaBridge.manager.PhotoBridgeManager.new() end

--- src/bindings/manager/InputBinding.cpp
---@class luaBridge.manager.RoleRotateBridgeManager
---@field currentDragIdx integer
---@field beginX integer
---@field beginY integer
---@field lastMouseX integer
---@field lastMouseY integer
---@field idx integer
---@field loopId integer
---@field DragDic table<integer, CCore.Drag.RoleRotateInfo>
---@field startAngle number
---@field curData CCore.Drag.RoleRotateInfo
luaBridge.manager.RoleRotateBridgeManager = {}

---@param number1 number
---@param number2 number
---@param number3 number
---@return integer
function luaBridge.manager.RoleRotateBridgeManager.RegDrag(number1, number2, number3) end

---@param number number
function luaBridge.manager.RoleRotateBridgeManager.UnregDrag(number) end

function luaBridge.manager.RoleRotateBridgeManager.DoEndDragHandler() end

---@return luaBridge.manager.RoleRotateBridgeManager
function luaBridge.manager.RoleRotateBridgeManager.new() end

--- src/bindings/manager/InputBinding.cpp
---@class luaBridge.manager.RoundRotateBridgeManager
---@field currentDragIdx integer
---@field beginX integer
---@field beginY integer
---@field lastMouseX integer
---@field lastMouseY integer
---@field idx integer
---@field loopId integer
---@field DragDic table<integer, CCore.Drag.RoundRotateInfo>
---@field beginTargetRZ number
luaBridge.manager.RoundRotateBridgeManager = {}

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param on boolean
---@param number6? number
---@param number7? number
---@param number8? number
---@return integer
function luaBridge.manager.RoundRotateBridgeManager.RegDrag(number1, number2, number3, number4, number5, on, number6, number7, number8) end

---@param number number
---@param roundRotateInfo CCore.Drag.RoundRotateInfo?
function luaBridge.manager.RoundRotateBridgeManager.UpdateDragDic(number, roundRotateInfo) end

function luaBridge.manager.RoundRotateBridgeManager.Clear() end

---@param number number
function luaBridge.manager.RoundRotateBridgeManager.UnregDrag(number) end

function luaBridge.manager.RoundRotateBridgeManager.DoEndDragHandler() end

---@return luaBridge.manager.RoundRotateBridgeManager
function luaBridge.manager.RoundRotateBridgeManager.new() end

--- src/bindings/manager/SceneBinding.cpp
---@class luaBridge.manager.SceneBridgeManager
---@field blockPos Vector3
luaBridge.manager.SceneBridgeManager = {}

function luaBridge.manager.SceneBridgeManager.SetLogicCheck() end

---@param number1 number
---@param number2 number
---@param numberList number[]?
---@return Vector4
function luaBridge.manager.SceneBridgeManager.RayMap(number1, number2, numberList) end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.manager.SceneBridgeManager.CanArrive(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.manager.SceneBridgeManager.CanArriveByPos(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return boolean
function luaBridge.manager.SceneBridgeManager.IsLineBlock(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
function luaBridge.manager.SceneBridgeManager.GetHeight(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.manager.SceneBridgeManager.GetTerrainExtendXY(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.manager.SceneBridgeManager.GetTerrainExtendXZ(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.manager.SceneBridgeManager.GetTerrainExtendType(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.manager.SceneBridgeManager.GetTerrainType(number1, number2) end

---@param number1 number
---@param number2 number
---@return integer
function luaBridge.manager.SceneBridgeManager.GetTerrainAreaIndex(number1, number2) end

---@return integer
function luaBridge.manager.SceneBridgeManager.GetTerrainAreaCount() end

---@param on boolean
function luaBridge.manager.SceneBridgeManager.SetAllowTerrainAreaEffect(on) end

---@param on boolean
function luaBridge.manager.SceneBridgeManager.SetUseTerrainAreaEffect(on) end

---@param id1 long|number
---@param id2 long|number
---@param id3 long|number
---@param id4 long|number
function luaBridge.manager.SceneBridgeManager.SetAreaStates(id1, id2, id3, id4) end

---@param number number
---@param on1 boolean
---@param on2 boolean
---@param on3? boolean
function luaBridge.manager.SceneBridgeManager.SetAreaState(number, on1, on2, on3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@param number8 number
---@param number9 number
---@param number10 number
---@param number11 number
---@param number12 number
---@param number13 number
---@param number14 number
---@param number15 number
---@param number16 number
---@param number17 number
---@param number18 number
---@param number19 number
---@param number20 number
---@param number21 number
---@param number22 number
---@param number23 number
---@param number24 number
---@param number25 number
---@param number26 number
---@param number27 number
---@param number28 number
---@param number29 number
function luaBridge.manager.SceneBridgeManager:SetEffectParams(number1, number2, number3, number4, number5, number6, number7, number8, number9, number10, number11, number12, number13, number14, number15, number16, number17, number18, number19, number20, number21, number22, number23, number24, number25, number26, number27, number28, number29) end

function luaBridge.manager.SceneBridgeManager.ResetTerrainAreaEffectParams() end

---@param on boolean
function luaBridge.manager.SceneBridgeManager.Debug_TerrainArea_TestDepthOnly(on) end

---@param on boolean
function luaBridge.manager.SceneBridgeManager.Debug_TerrainArea_EnableCustomDepth(on) end

---@return integer
function luaBridge.manager.SceneBridgeManager.GetMapSizeW() end

---@return integer
function luaBridge.manager.SceneBridgeManager.GetMapSizeH() end

---@return number
function luaBridge.manager.SceneBridgeManager.GetScreenWidth() end

---@return number
function luaBridge.manager.SceneBridgeManager.GetScreenHeight() end

---@return luaBridge.manager.SceneBridgeManager
function luaBridge.manager.SceneBridgeManager.new() end

--- src/bindings/manager/MediaBinding.cpp
---@class luaBridge.manager.SoundBridgeManager
luaBridge.manager.SoundBridgeManager = {}

---@param text string?
---@param number1 number
---@param number2? number
---@param number3? number
---@param on1? boolean
---@param on2? boolean
---@param number4? number
---@param textList? string[]?
---@return integer
function luaBridge.manager.SoundBridgeManager.SoundPlay2D(text, number1, number2, number3, on1, on2, number4, textList) end

---@param number1 number
---@param number2? number
---@param on? boolean
function luaBridge.manager.SoundBridgeManager.SoundStop(number1, number2, on) end

---@param number1 number
---@param number2 number
function luaBridge.manager.SoundBridgeManager.SoundSetGroupVolume(number1, number2) end

---@param number number
---@return number
function luaBridge.manager.SoundBridgeManager.SoundGetGroupVolume(number) end

---@param number number
---@param on boolean
function luaBridge.manager.SoundBridgeManager.SoundSetGroupMute(number, on) end

---@param number number
---@param text string?
function luaBridge.manager.SoundBridgeManager.SetSoundGroupVCAPath(number, text) end

---@param text string?
function luaBridge.manager.SoundBridgeManager.ActiveSnapshot(text) end

---@param text string?
function luaBridge.manager.SoundBridgeManager.DeactiveSnapshot(text) end

---@param textList string[]?
function luaBridge.manager.SoundBridgeManager.PreloadSounds(textList) end

---@param textList string[]?
function luaBridge.manager.SoundBridgeManager.UnloadSounds(textList) end

function luaBridge.manager.SoundBridgeManager.OnButtonPress() end

---@param number1 number
---@param number2 number
function luaBridge.manager.SoundBridgeManager.SoundPlayEndCallback(number1, number2) end

---@return luaBridge.manager.SoundBridgeManager
function luaBridge.manager.SoundBridgeManager.new() end

--- src/bindings/manager/InputBinding.cpp
---@class luaBridge.manager.TouchBridgeManager
luaBridge.manager.TouchBridgeManager = {}

---@param number number
---@return list<Vector2>
function luaBridge.manager.TouchBridgeManager.GetFingerIDkPathPots(number) end

---@param number number
function luaBridge.manager.TouchBridgeManager.AddMutilTouchEndHandler(number) end

---@param number number
function luaBridge.manager.TouchBridgeManager.RemoveMutilTouchEndHandler(number) end

function luaBridge.manager.TouchBridgeManager.ClearMutilTouchEndHandler() end

---@param number number
function luaBridge.manager.TouchBridgeManager.AddMutilTouchHandler(number) end

---@param number number
function luaBridge.manager.TouchBridgeManager.RemoveMutilTouchHandler(number) end

function luaBridge.manager.TouchBridgeManager.ClearMutilTouchHandler() end

---@param number number
function luaBridge.manager.TouchBridgeManager.AddMutilTouchOneEndHandler(number) end

---@param number number
function luaBridge.manager.TouchBridgeManager.RemoveMutilTouchOneEndHandler(number) end

function luaBridge.manager.TouchBridgeManager.ClearMutilTouchOneEndHandler() end

---@param number number
function luaBridge.manager.TouchBridgeManager.AddMutilTouchMoveHandler(number) end

---@param number number
function luaBridge.manager.TouchBridgeManager.RemoveMutilTouchMoveHandler(number) end

function luaBridge.manager.TouchBridgeManager.ClearMutilTouchMoveHandler() end

---@param number number
function luaBridge.manager.TouchBridgeManager.AddMutilTouchStationaryHandler(number) end

---@param number number
function luaBridge.manager.TouchBridgeManager.RemoveMutilTouchStationaryHandler(number) end

function luaBridge.manager.TouchBridgeManager.ClearMutilTouchStationaryHandler() end

---@return luaBridge.manager.TouchBridgeManager
function luaBridge.manager.TouchBridgeManager.new() end

--- src/bindings/manager/InputBinding.cpp
---@class luaBridge.manager.TouchStateBridgeManager
luaBridge.manager.TouchStateBridgeManager = {}

---@param number1 number
---@param number2 number
---@param text string?
---@param number3? number
---@return integer
function luaBridge.manager.TouchStateBridgeManager.AutoRegTouchState(number1, number2, text, number3) end

---@param number number
function luaBridge.manager.TouchStateBridgeManager.UnRegTouchState(number) end

---@param number number
---@return integer
function luaBridge.manager.TouchStateBridgeManager.GetCallbackIdByHandleId(number) end

---@return luaBridge.manager.TouchStateBridgeManager
function luaBridge.manager.TouchStateBridgeManager.new() end

--- src/bindings/manager/InputBinding.cpp
---@class luaBridge.manager.UICameraBridgeManager
luaBridge.manager.UICameraBridgeManager = {}

---@return boolean
function luaBridge.manager.UICameraBridgeManager.IsOverUI() end

---@param number number
---@return boolean
function luaBridge.manager.UICameraBridgeManager.IsOverUIFinger(number) end

---@return boolean
function luaBridge.manager.UICameraBridgeManager.ExistCurrentTouch() end

---@return Vector3
function luaBridge.manager.UICameraBridgeManager.LastWorldPosition() end

---@return Vector3
function luaBridge.manager.UICameraBridgeManager.LastEventPosition() end

---@return integer
function luaBridge.manager.UICameraBridgeManager.CurrentTouchID() end

---@return string
function luaBridge.manager.UICameraBridgeManager.GetHoveredObjectName() end

---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.manager.UICameraBridgeManager.CheckHoveredObjectIs(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.manager.UICameraBridgeManager.WorldToScreenPoint(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.manager.UICameraBridgeManager.WorldToScreenPointXYZ(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.manager.UICameraBridgeManager.WorldToScreenPoint2(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.manager.UICameraBridgeManager.WorldToScreenPoint2XYZ(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.manager.UICameraBridgeManager.ScreenToWorldPoint(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.manager.UICameraBridgeManager.ScreenToWorldPointXYZ(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.manager.UICameraBridgeManager.ScreenToWorldPoint2(number1, number2, number3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.manager.UICameraBridgeManager.ScreenToWorldPoint2XYZ(number1, number2, number3) end

---@return luaBridge.manager.UICameraBridgeManager
function luaBridge.manager.UICameraBridgeManager.new() end

--- src/bindings/manager/WorldBinding.cpp
---@class luaBridge.manager.UIObjectBridgeManager
luaBridge.manager.UIObjectBridgeManager = {}

---@param text string?
---@param on boolean
function luaBridge.manager.UIObjectBridgeManager.DestroyUIByName(text, on) end

---@return luaBridge.manager.UIObjectBridgeManager
function luaBridge.manager.UIObjectBridgeManager.new() end

--- src/bindings/manager/MediaBinding.cpp
---@class luaBridge.manager.VoiceBridgeManager
luaBridge.manager.VoiceBridgeManager = {}

---@param text1 string?
---@param number1 number
---@param number2 number
---@param text2 string?
---@param text3 string?
function luaBridge.manager.VoiceBridgeManager.InitVeskSdk(text1, number1, number2, text2, text3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return integer
function luaBridge.manager.VoiceBridgeManager.StartRecord(number1, number2, number3, number4, number5) end

---@param on boolean
function luaBridge.manager.VoiceBridgeManager.StopRecord(on) end

function luaBridge.manager.VoiceBridgeManager.ClearAllData() end

---@param text string?
function luaBridge.manager.VoiceBridgeManager.PlayVoice(text) end

function luaBridge.manager.VoiceBridgeManager.StopVoice() end

---@return string
function luaBridge.manager.VoiceBridgeManager.GetLastVoice() end

---@param text string?
function luaBridge.manager.VoiceBridgeManager.RemoveVoice(text) end

---@return integer
function luaBridge.manager.VoiceBridgeManager.GetVolume() end

---@param text string?
---@return integer
function luaBridge.manager.VoiceBridgeManager.GetVoiceRecordTime(text) end

---@param text string?
---@return boolean
function luaBridge.manager.VoiceBridgeManager.IsVoicePlaying(text) end

---@return boolean
function luaBridge.manager.VoiceBridgeManager.IsAnyVoicePlaying() end

---@param number number
---@return integer
function luaBridge.manager.VoiceBridgeManager.SetMicVolume(number) end

---@return luaBridge.manager.VoiceBridgeManager
function luaBridge.manager.VoiceBridgeManager.new() end

--- src/bindings/platform/PeltoSDKBinding.cpp
---@class luaBridge.phonebridge.PeltoSDKBridge
luaBridge.phonebridge.PeltoSDKBridge = {}

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.Initialize(text) end

function luaBridge.phonebridge.PeltoSDKBridge.PersistLogin() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.Login(text) end

---@param number number
---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.Logout(number, text) end

---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.GetAccountInfo(number) end

---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.Disconnect(number) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.ChangePartner(text) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.AddPartner(text) end

function luaBridge.phonebridge.PeltoSDKBridge.OverwritePartner() end

---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.LoadPartner(number) end

function luaBridge.phonebridge.PeltoSDKBridge.CancelPartner() end

function luaBridge.phonebridge.PeltoSDKBridge.RegistDevice() end

function luaBridge.phonebridge.PeltoSDKBridge.DeleteDevice() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.RegistTag(text) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.DeleteTag(text) end

---@param on1 boolean
---@param on2 boolean
---@param on3 boolean
---@param on4 boolean
function luaBridge.phonebridge.PeltoSDKBridge.SetPushNotification(on1, on2, on3, on4) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.UpdatePushNotification(text) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.GetPushNotification(text) end

---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param number number
---@param text4 string?
function luaBridge.phonebridge.PeltoSDKBridge.SetLocalPushNotification(text1, text2, text3, number, text4) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.CancelLocalPushNotification(text) end

function luaBridge.phonebridge.PeltoSDKBridge.LocalPushIDList() end

---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.SetPushWakeUpDurationTime(number) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.SetBillingStore(text) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.InitializeBilingStore(text) end

function luaBridge.phonebridge.PeltoSDKBridge.GetBillingProducts() end

---@param text1 string?
---@param text2 string?
---@param text3 string?
function luaBridge.phonebridge.PeltoSDKBridge.PurcaseProduct(text1, text2, text3) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.ConsumeProduct(text) end

function luaBridge.phonebridge.PeltoSDKBridge.UnconsumedProducts() end

function luaBridge.phonebridge.PeltoSDKBridge.ForceConsumeAllProducts() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.ShowCoupon(text) end

function luaBridge.phonebridge.PeltoSDKBridge.ShowNotice() end

function luaBridge.phonebridge.PeltoSDKBridge.ShowEvent() end

---@param on1 boolean
---@param on2 boolean
---@param on3 boolean
function luaBridge.phonebridge.PeltoSDKBridge.ShowEventWithOpenOptions(on1, on2, on3) end

function luaBridge.phonebridge.PeltoSDKBridge.ShowCS() end

function luaBridge.phonebridge.PeltoSDKBridge.ShowFAQ() end

---@param on boolean
function luaBridge.phonebridge.PeltoSDKBridge.ShowBanner(on) end

function luaBridge.phonebridge.PeltoSDKBridge.ShowPostBox() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.ShowCommunity(text) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.ShowOverlayCommunity(text) end

function luaBridge.phonebridge.PeltoSDKBridge.RegisterDeepLinkHandler() end

function luaBridge.phonebridge.PeltoSDKBridge.CheckMaintenanceInfo() end

---@param text string?
---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetPolicyUrl(text) end

---@param text1 string?
---@param text2 string?
---@param text3 string?
function luaBridge.phonebridge.PeltoSDKBridge.WriteGameLog(text1, text2, text3) end

---@param text1 string?
---@param text2 string?
function luaBridge.phonebridge.PeltoSDKBridge.UploadBinary(text1, text2) end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetSDKVersion() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetAppVersion() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetOSType() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetOSVersion() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetUUID() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetADID() end

function luaBridge.phonebridge.PeltoSDKBridge.GetADIDAsync() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetCountryCode() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetLanguageCode() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetTimezone() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetLocalTime() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetClientIP() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetDeviceToken() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetLastLoginProvider() end

---@return string
function luaBridge.phonebridge.PeltoSDKBridge.GetModelName() end

function luaBridge.phonebridge.PeltoSDKBridge.RegisterGameCenterUserStatusChangeHandler() end

function luaBridge.phonebridge.PeltoSDKBridge.ConnectPlayGameService() end

function luaBridge.phonebridge.PeltoSDKBridge.DisconnectPlayGameService() end

---@return boolean
function luaBridge.phonebridge.PeltoSDKBridge.IsConnectedPlayGameService() end

---@return integer
function luaBridge.phonebridge.PeltoSDKBridge.GetPlayGameService() end

---@param text string?
---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.DisplayLeaderboard(text, number) end

---@param text string?
---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.SetAchievement(text, number) end

function luaBridge.phonebridge.PeltoSDKBridge.DisplayAchievements() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.UnlockAchievement(text) end

---@param text string?
---@param number number
function luaBridge.phonebridge.PeltoSDKBridge.IncrementAchievement(text, number) end

---@param text1 string?
---@param text2 string?
function luaBridge.phonebridge.PeltoSDKBridge.SubmitLeaderboardScore(text1, text2) end

function luaBridge.phonebridge.PeltoSDKBridge.LoadAchievements() end

function luaBridge.phonebridge.PeltoSDKBridge.ResetGameCenterAchievements() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.InitInOmbrel(text) end

function luaBridge.phonebridge.PeltoSDKBridge.ForceCrashExceptionInOmbrel() end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.SetUsernameInOmbrel(text) end

---@param text1 string?
---@param text2 string?
---@param number number
---@param text3 string?
function luaBridge.phonebridge.PeltoSDKBridge.NetworkReportInOmbrel(text1, text2, number, text3) end

---@param text1 string?
---@param text2 string?
function luaBridge.phonebridge.PeltoSDKBridge.SetAttributeInOmbrel(text1, text2) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.RemoveAttributeInOmbrel(text) end

---@param text string?
function luaBridge.phonebridge.PeltoSDKBridge.SendAdjustEvent(text) end

---@param text string?
---@param value any
function luaBridge.phonebridge.PeltoSDKBridge.CallStaticParm(text, value) end

---@return luaBridge.phonebridge.PeltoSDKBridge
function luaBridge.phonebridge.PeltoSDKBridge.new() end

--- src/bindings/platform/PhoneBinding.cpp
---@class luaBridge.phonebridge.PhoneHelperBridge
---@field isFocus boolean
luaBridge.phonebridge.PhoneHelperBridge = {}

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.isIos() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.isAndroid() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.isWindows() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.IsEditor() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.GetKQSDKInitStatus() end

function luaBridge.phonebridge.PhoneHelperBridge.RestartApplication() end

function luaBridge.phonebridge.PhoneHelperBridge.Exit() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetBattery() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetDeviceId() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetDeviceName() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetCurNetType() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetPhoneBrandVersion() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetVersion() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetPackageName() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetPackageVersion() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetSignalStr() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetIMEI() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetMSAInfo() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetAndroidID() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetPhoneName() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetAndroidSdkVersion() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetSubMemoryLine() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetCurUseMemorySize() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetFreeDiskSpace() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetFreeDiskSpaceCommon() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetToltalDiskSpace() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.isAutoBrightness() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.getScreenBrightness() end

---@param number number
function luaBridge.phonebridge.PhoneHelperBridge.setBrightness(number) end

function luaBridge.phonebridge.PhoneHelperBridge.stopAutoBrightness() end

function luaBridge.phonebridge.PhoneHelperBridge.startAutoBrightness() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge.GetSafeAreaBottom() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge:GetScreenWidth() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge:GetScreenHeight() end

---@param number number
function luaBridge.phonebridge.PhoneHelperBridge.saveBrightness(number) end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge:GetScreenAdapationHeight() end

---@return integer
function luaBridge.phonebridge.PhoneHelperBridge:GetScreenAdapationHeightFromSDK() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.HasCamera() end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.IsCameraCanUse() end

---@param text string?
---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.IsHasSomePermission(text) end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.IsHasWriteSettingsPermission() end

function luaBridge.phonebridge.PhoneHelperBridge.RequestCameraPermission() end

function luaBridge.phonebridge.PhoneHelperBridge.RequestRecordPermission() end

---@param text string?
---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.RequestPermission(text) end

---@return boolean
function luaBridge.phonebridge.PhoneHelperBridge.IsHasRecordPermission() end

function luaBridge.phonebridge.PhoneHelperBridge.OpenPhoneCamrea() end

function luaBridge.phonebridge.PhoneHelperBridge.OpenCamera() end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.CopyTextToClipboard(text) end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.showKZWebDialog(text) end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.ShowKZWebDialogByUrl(text) end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetTextFromClipboard() end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.InstallApk(text) end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.OpenUrl(text) end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.OpenMovie(text) end

---@param text string?
---@param number1? number
---@param number2? number
function luaBridge.phonebridge.PhoneHelperBridge.ShareImageByBitMap(text, number1, number2) end

---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param text4 string?
function luaBridge.phonebridge.PhoneHelperBridge.ReportEvent(text1, text2, text3, text4) end

---@param text string?
---@param value any
function luaBridge.phonebridge.PhoneHelperBridge.CallStaticParm(text, value) end

---@param text string?
---@param value? any
---@return string
function luaBridge.phonebridge.PhoneHelperBridge.CallStaticParmReturn(text, value) end

---@param text string?
function luaBridge.phonebridge.PhoneHelperBridge.CallStatic(text) end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.CurCallError() end

function luaBridge.phonebridge.PhoneHelperBridge.Login() end

function luaBridge.phonebridge.PhoneHelperBridge.SDKLogout() end

---@param text1 string?
---@param text2 string?
---@param number number
---@param text3 string?
---@param text4 string?
---@param text5 string?
---@param text6 string?
function luaBridge.phonebridge.PhoneHelperBridge.SDKKe(text1, text2, number, text3, text4, text5, text6) end

function luaBridge.phonebridge.PhoneHelperBridge.GetUIInit() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetGetUICid() end

---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetGetUICurCid() end

---@param text1 string?
---@param text2 string?
---@param on boolean
---@param text3 string?
---@return string
function luaBridge.phonebridge.PhoneHelperBridge.CallWinSDKInfoValue(text1, text2, on, text3) end

---@param text string?
---@return string
function luaBridge.phonebridge.PhoneHelperBridge.GetSDKAttributeStrValue(text) end

---@return luaBridge.phonebridge.PhoneHelperBridge
function luaBridge.phonebridge.PhoneHelperBridge.new() end

--- src/bindings/platform/PhoneBinding.cpp
---@class luaBridge.phonebridge.PhoneReceiverBridge
luaBridge.phonebridge.PhoneReceiverBridge = {}

---@param number number
function luaBridge.phonebridge.PhoneReceiverBridge.setOnReceiveGeTuiCid(number) end

---@param number number
function luaBridge.phonebridge.PhoneReceiverBridge.setOnReceiveLoginData(number) end

---@param number number
function luaBridge.phonebridge.PhoneReceiverBridge.setReceiveCommon(number) end

---@return luaBridge.phonebridge.PhoneReceiverBridge
function luaBridge.phonebridge.PhoneReceiverBridge.new() end

--- src/bindings/client/FilesBinding.cpp
---@class luaBridge.utils.FileUtilBridge
luaBridge.utils.FileUtilBridge = {}

---@param text1 string?
---@param text2 string?
---@return list<string>
function luaBridge.utils.FileUtilBridge.FindFile(text1, text2) end

---@param text string?
---@return list<integer>
function luaBridge.utils.FileUtilBridge.ReadFile(text) end

---@param text1 string?
---@param text2 string?
---@param numberList number[]?
---@return boolean
function luaBridge.utils.FileUtilBridge.CreateFile(text1, text2, numberList) end

---@param text1 string?
---@param text2 string?
---@param numberList number[]?
---@return boolean
function luaBridge.utils.FileUtilBridge.AppendFile(text1, text2, numberList) end

---@param text1 string?
---@param text2 string?
---@return string
function luaBridge.utils.FileUtilBridge.CombinePath(text1, text2) end

---@param text string?
function luaBridge.utils.FileUtilBridge.DeleteFile(text) end

---@param text1 string?
---@param text2 string?
function luaBridge.utils.FileUtilBridge.CopyFileOrDirectory(text1, text2) end

---@param text string?
---@return string
function luaBridge.utils.FileUtilBridge.GetTimeUrl(text) end

---@return luaBridge.utils.FileUtilBridge
function luaBridge.utils.FileUtilBridge.new() end

---@param text string?
---@return string
function luaBridge.utils.FileUtilBridge.GetFileMd5(text) end

---@return list<string>
function luaBridge.utils.FileUtilBridge.GetAllLuaMD5() end

function luaBridge.utils.FileUtilBridge.InitAllLuaMD5() end

---@return list<string>
function luaBridge.utils.FileUtilBridge.GetChangedLuaFile() end

---@param text string?
---@return string
function luaBridge.utils.FileUtilBridge.EnsureDir(text) end

---@param text string?
---@return string
function luaBridge.utils.FileUtilBridge.CommonPathSpliter(text) end

---@param text1 string?
---@param text2 string?
---@param number number
---@return list<string>
function luaBridge.utils.FileUtilBridge.FindFileLua(text1, text2, number) end

---@param text string?
function luaBridge.utils.FileUtilBridge.CreateEmptyPath(text) end

---@param text string?
function luaBridge.utils.FileUtilBridge.DeletePath(text) end

---@param text string?
function luaBridge.utils.FileUtilBridge.DeletePathAndCurr(text) end

---@param text string?
---@return string
function luaBridge.utils.FileUtilBridge.ReadAllText(text) end

---@param text1 string?
---@param text2 string?
function luaBridge.utils.FileUtilBridge.WriteAllText(text1, text2) end

--- src/bindings/script/LongUtilBinding.cpp
---@class luaBridge.utils.LongUtil
luaBridge.utils.LongUtil = {}

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.LongToULong(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.ULongToLong(text) end

---@param number1? number?
---@param number2? number?
---@return string
function luaBridge.utils.LongUtil.LongFromHighLow(number1, number2) end

---@param number1? number?
---@param number2? number?
---@return string
function luaBridge.utils.LongUtil.ULongFromHighLow(number1, number2) end

---@param text? string?
---@param unused? any
---@return number
---@return number
function luaBridge.utils.LongUtil.LongToHighLow(text, unused) end

---@param text? string?
---@param unused? any
---@return number
---@return number
function luaBridge.utils.LongUtil.ULongToHighLow(text, unused) end

---@param number? number?
---@return string
function luaBridge.utils.LongUtil.LongFromNumber(number) end

---@param number? number?
---@return string
function luaBridge.utils.LongUtil.ULongFromNumber(number) end

---@param text? string?
---@return number
function luaBridge.utils.LongUtil.LongToNumber(text) end

---@param text? string?
---@return number
function luaBridge.utils.LongUtil.ULongToNumber(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.LongFromStr(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.ULongFromStr(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.ToLongStr(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.ToULongStr(text) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ToLongStrFormat(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ToULongStrFormat(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.LongAdd(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ULongAdd(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.LongSub(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ULongSub(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return number
function luaBridge.utils.LongUtil.LongSubToNumber(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return number
function luaBridge.utils.LongUtil.ULongSubToNumber(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.LongMul(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ULongMul(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.LongDiv(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ULongDiv(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return boolean
function luaBridge.utils.LongUtil.LongEqual(text1, text2) end

---@param text1? string?
---@param text2? string?
---@return boolean
function luaBridge.utils.LongUtil.ULongEqual(text1, text2) end

--- src/bindings/net/ProtoBinding.cpp
---@class luaBridge.utils.ProtoBridge
luaBridge.utils.ProtoBridge = {}

---@param number number
function luaBridge.utils.ProtoBridge.WriteOneByte(number) end

---@param number number
function luaBridge.utils.ProtoBridge.WriteOneByteByUInt(number) end

---@param on boolean
function luaBridge.utils.ProtoBridge.WriteBool(on) end

---@param number number
function luaBridge.utils.ProtoBridge.WriteShort(number) end

---@param number number
function luaBridge.utils.ProtoBridge.WriteInt(number) end

---@param number number
function luaBridge.utils.ProtoBridge.WriteFloat(number) end

---@param text string?
function luaBridge.utils.ProtoBridge.WriteLong(text) end

---@param number1 number
---@param number2 number
function luaBridge.utils.ProtoBridge.WriteQelmarLong(number1, number2) end

---@param text string?
function luaBridge.utils.ProtoBridge.WriteBigString(text) end

---@param text string?
function luaBridge.utils.ProtoBridge.WriteBigStringIntPtr(text) end

---@param text string?
function luaBridge.utils.ProtoBridge.WriteBigStringAsc(text) end

---@return integer
function luaBridge.utils.ProtoBridge.ReadOneByte() end

---@return integer
function luaBridge.utils.ProtoBridge.ReadShort() end

---@return integer
function luaBridge.utils.ProtoBridge.ReadInt() end

---@return number
function luaBridge.utils.ProtoBridge.ReadFloat() end

---@return long
function luaBridge.utils.ProtoBridge.ReadQelmarLong() end

---@return string
function luaBridge.utils.ProtoBridge.ReadBigString() end

---@return string
function luaBridge.utils.ProtoBridge.ReadBigStringAsc() end

---@return luaBridge.utils.ProtoBridge
function luaBridge.utils.ProtoBridge.new() end

--- src/bindings/client/SettingsBinding.cpp
---@class luaBridge.utils.SettingBridge
luaBridge.utils.SettingBridge = {}

---@param text1 string?
---@param text2 string?
function luaBridge.utils.SettingBridge.SetValue(text1, text2) end

---@param text string?
---@return string
function luaBridge.utils.SettingBridge.ReadValue(text) end

---@return luaBridge.utils.SettingBridge
function luaBridge.utils.SettingBridge.new() end

--- src/bindings/ui/UIUtilBinding.cpp
---@class luaBridge.utils.UIUtilBridge
---@field UIScreenLeft number
---@field UIScreenRight number
---@field UIScreenTop number
---@field UIScreenBottom number
---@field UIScreenLeftWithNotch number
---@field UIScreenRightWithNotch number
---@field UIScreenNotchWidth number
---@field Pixel2UI number
---@field UseNotchView boolean
---@field _EditorTestAnchor boolean
---@field worldPos Vector3
luaBridge.utils.UIUtilBridge = {}

---@return luaBridge.utils.UIUtilBridge
function luaBridge.utils.UIUtilBridge.new() end

---@param on1 boolean
---@param on2 boolean
function luaBridge.utils.UIUtilBridge.SetUseNotchView(on1, on2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.utils.UIUtilBridge.SetFitWidthHeight(number1, number2, number3) end

---@param numberList number[]?
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.utils.UIUtilBridge.WorldToUILocalPosByGo(numberList, number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return Vector3
function luaBridge.utils.UIUtilBridge.WorldToUILocalPosRelative(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
function luaBridge.utils.UIUtilBridge.WorldToUILocalPosByGoInHeadPanel(number1, number2, number3, number4, number5, number6) end

---@param number1 number
---@param number2 number
---@return Vector3
function luaBridge.utils.UIUtilBridge.GetRelateMousePiont(number1, number2) end

---@param number1 number
---@param number2 number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.utils.UIUtilBridge.GetRelateMousePiontXYZ(number1, number2, unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@return Vector3
function luaBridge.utils.UIUtilBridge.WorldPosToLayoutLocalPos(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.utils.UIUtilBridge.WorldPosToLayoutLocalPosQuick(number1, number2, number3) end

---@return integer
function luaBridge.utils.UIUtilBridge.GetScreenWidth() end

---@return integer
function luaBridge.utils.UIUtilBridge.GetScreenHeight() end

---@return number
function luaBridge.utils.UIUtilBridge.GetLeftAdpateAnchor() end

---@return number
function luaBridge.utils.UIUtilBridge.GetRightAdpateAnchor() end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return number
function luaBridge.utils.UIUtilBridge.AngleOffset(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
---@param number6 number
---@param number7 number
---@return Vector3
function luaBridge.utils.UIUtilBridge.Vector3Rotate(number1, number2, number3, number4, number5, number6, number7) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@return boolean
function luaBridge.utils.UIUtilBridge.IsLocChange(number1, number2, number3, number4) end

---@return Vector3
function luaBridge.utils.UIUtilBridge.GetMouseWorldPos() end

---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.utils.UIUtilBridge.GetMouseWorldPosXYZ(unused1, unused2, unused3) end

---@return Vector3
function luaBridge.utils.UIUtilBridge.GetMousePosition() end

---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.utils.UIUtilBridge.GetMousePositionXYZ(unused1, unused2, unused3) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.utils.UIUtilBridge.FlyToPosTween(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.utils.UIUtilBridge.FlyToPosTweenClone(number1, number2, number3, number4) end

---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number1 number
---@param number2 number
function luaBridge.utils.UIUtilBridge.FlyToPosTweenArrClone(numberList1, numberList2, number1, number2) end

---@param number1 number
---@param number2 number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.utils.UIUtilBridge.makeGoGray(number1, number2, on1, on2, on3) end

---@param node Node?
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.utils.UIUtilBridge.makeGoGrayByGO(node, on1, on2, on3) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.utils.UIUtilBridge.ShakeGo(number1, number2, number3) end

---@param number number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.utils.UIUtilBridge.SetLayerVisible(number, on1, on2, on3) end

---@param number number
---@param on boolean
---@param numberList? number[]?
function luaBridge.utils.UIUtilBridge.LayerIsShowInCamera(number, on, numberList) end

---@param number number
---@param on boolean
function luaBridge.utils.UIUtilBridge.GameObjectIsShowInCamera(number, on) end

---@param number1 number
---@param number2 number
function luaBridge.utils.UIUtilBridge.SetLogPlayerID(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on? boolean
function luaBridge.utils.UIUtilBridge.BindActiveAndChangeParent(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.utils.UIUtilBridge.BindActiveSetValue(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param number5 number
function luaBridge.utils.UIUtilBridge.SetPanelOffsetByItem(number1, number2, number3, number4, number5) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.utils.UIUtilBridge.AddUIEffectSortOrderBind(number1, number2, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.utils.UIUtilBridge.UIEffectSortOrderAddChild(number1, number2, number3, number4) end

---@param number1 number
---@param number2 number
function luaBridge.utils.UIUtilBridge.UIEffectSortOrderUpdateRenderList(number1, number2) end

---@param text string?
---@return integer
function luaBridge.utils.UIUtilBridge.CalculateTextValidLength(text) end

---@param transform Transform?
---@return Tessark.CommonSystem.UICommon.UI.UIPanel
function luaBridge.utils.UIUtilBridge.GetPanelInParent(transform) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on? boolean
function luaBridge.utils.UIUtilBridge.SetGuidePanelParent(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on? boolean
function luaBridge.utils.UIUtilBridge.SetGuideAutoPositionState(number1, number2, number3, number4, on) end

---@param number1 number
---@param number2 number
---@param on? boolean
function luaBridge.utils.UIUtilBridge.SetGuideFixedPositionState(number1, number2, on) end

---@param transform Transform?
---@return Transform
function luaBridge.utils.UIUtilBridge.GetLayerParent(transform) end

---@param number1 number
---@param number2 number
---@param on? boolean
---@param number3? number
---@param number4? number
function luaBridge.utils.UIUtilBridge.SetFunctionGuidePanelParent(number1, number2, on, number3, number4) end

---@param number1 number
---@param number2 number
---@return list<number>
function luaBridge.utils.UIUtilBridge.GetBoxCollider2DSize(number1, number2) end

---@param number1 number
---@param number2 number
function luaBridge.utils.UIUtilBridge.ResetParticleSystem(number1, number2) end

---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.utils.UIUtilBridge.SetChildsSpriteDepth(number1, number2, number3) end

--- src/bindings/script/ArrayAccessBinding.cpp
---@class stable.LuaArrAccess : Record
stable.LuaArrAccess = {}

---@return string
function stable.LuaArrAccess:ToString() end

function stable.LuaArrAccess:OnGC() end

function stable.LuaArrAccess:AutoDetectArch() end

---@return boolean
function stable.LuaArrAccess:IsValid() end

---@return integer
function stable.LuaArrAccess:GetArrayCapacity() end

---@param number number
---@return integer
function stable.LuaArrAccess:GetInt(number) end

---@param number1 number
---@param number2 number
function stable.LuaArrAccess:SetInt(number1, number2) end

---@param number number
---@return integer
function stable.LuaArrAccess:GetUInt(number) end

---@param number1 number
---@param number2 number
function stable.LuaArrAccess:SetUInt(number1, number2) end

---@param number number
---@return number
function stable.LuaArrAccess:GetDouble(number) end

---@param number1 number
---@param number2 number
function stable.LuaArrAccess:SetDouble(number1, number2) end

---@param luaArrAccess stable.LuaArrAccess?
---@param address userdata?
function stable.LuaArrAccess.OnPin(luaArrAccess, address) end

---@return stable.LuaArrAccess
function stable.LuaArrAccess.new() end

--- src/bindings/script/ArrayAccessBinding.cpp
---@class stable.LuaArrAccessAPI
---@field IsLuajit boolean
stable.LuaArrAccessAPI = {}

---@param on boolean
function stable.LuaArrAccessAPI.Init(on) end

---@return stable.LuaArrAccess
function stable.LuaArrAccessAPI.CreateLuaShareAccess() end

---@param value any
---@param luaArrAccess stable.LuaArrAccess?
function stable.LuaArrAccessAPI.PinFunction(value, luaArrAccess) end

---@return stable.LuaArrAccessAPI
function stable.LuaArrAccessAPI.new() end
