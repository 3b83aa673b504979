---@meta
--- What scripts may call, written by the client itself: Lua editors complete names from it and check calls.
--- Each class names the file that declares it. Arguments are named after their types, but for
--- `window` and `part`: the number of a window, and that of something in it, as its text in art/windows has it.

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

--- A 64-bit value. It can be calculated with and compared, and be a table's key.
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
---@param bytes string|list<integer>?
---@param numberList number[]?
---@param number1 number
---@param number2? number
function CCore.CsCallLuaMgr.SetStringByteListTableByLen2(values, bytes, numberList, number1, number2) end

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
---@param bytes string|list<integer>?
function CCore.CsCallLuaMgr.CsCallCustomResLoaded(text, bytes) end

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
---@param bytes string|list<integer>?
---@return boolean
function CCore.Util.FileUtils.CreateFile(text1, text2, bytes) end

---@param text1 string?
---@param text2 string?
---@param bytes string|list<integer>?
---@return boolean
function CCore.Util.FileUtils.AppendFile(text1, text2, bytes) end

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

---@param bytes string|list<integer>?
---@return string
function CCore.Util.FileUtils.BytesToBase64String(bytes) end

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

---@return Vector3
function Tessark.ObjectSystem.CoreObject.DisplayObject:GetMapPlace() end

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
---@return long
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

---@param bytes string|list<integer>?
---@param on boolean
---@param number number
function luaBridge.EngineBridge.HttpBridge.UnPackBytes(bytes, on, number) end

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

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.BoxCollider2DQuickBridge.offset(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.BoxCollider2DQuickBridge.offsetSet(window, part, number1, number2) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.BoxCollider2DQuickBridge.size(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.BoxCollider2DQuickBridge.sizeSet(window, part, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@return boolean
function luaBridge.UIBridge.BoxCollider2DQuickBridge.OverlapPoint(window, part, number1, number2) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.BoxCollider2DQuickBridge.SetThrough(window, part, on) end

---@return luaBridge.UIBridge.BoxCollider2DQuickBridge
function luaBridge.UIBridge.BoxCollider2DQuickBridge.new() end

--- src/bindings/ui/InputBinding.cpp
---@class luaBridge.UIBridge.ChatFaceLabelBridge
luaBridge.UIBridge.ChatFaceLabelBridge = {}

---@return luaBridge.UIBridge.ChatFaceLabelBridge
function luaBridge.UIBridge.ChatFaceLabelBridge.new() end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.ChatFaceLabelBridge.SetTxt(window, part, text) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.ChatFaceLabelBridge.SetCommonTxt(window, part, text) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.ChatFaceLabelBridge.SetIsFaceXReturn(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.ChatFaceLabelBridge.GetLineNum(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.ChatFaceLabelBridge.Clear(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.ChatFaceLabelBridge.Destory(window, part) end

---@param window number
---@param part number
---@param text string?
---@param number1 number
---@param number2 number
---@return Vector2
function luaBridge.UIBridge.ChatFaceLabelBridge.CalculateTxtSize(window, part, text, number1, number2) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.ChatFaceLabelBridge.GetSize(window, part) end

---@param window number
---@param part number
---@param text string?
---@param number number
---@return number
function luaBridge.UIBridge.ChatFaceLabelBridge.CalculateSingleLineX(window, part, text, number) end

---@param window number
---@param part number
---@param text string?
---@return string
function luaBridge.UIBridge.ChatFaceLabelBridge.StripSymbols(window, part, text) end

--- src/bindings/ui/ComponentsBinding.cpp
---@class luaBridge.UIBridge.ComponentBridge
luaBridge.UIBridge.ComponentBridge = {}

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.enabled(window, part) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2 boolean
function luaBridge.UIBridge.ComponentBridge.enabledSet(window, part, on1, on2) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.isActiveAndEnabled(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.ComponentBridge.SetColliderEnable(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.IsObjectExist(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.IsComponentExist(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.ComponentBridge.IsPrefabBinderExist(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.ComponentBridge.GetPanelDeepth(window, part) end

---@return luaBridge.UIBridge.ComponentBridge
function luaBridge.UIBridge.ComponentBridge.new() end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.EventDelegateBridge
luaBridge.UIBridge.EventDelegateBridge = {}

---@return luaBridge.UIBridge.EventDelegateBridge
function luaBridge.UIBridge.EventDelegateBridge.new() end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.EventDelegateBridge.AddEventToFinishedHandler(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.EventDelegateBridge.RemoveEventFromFinishedHandler(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.EventDelegateBridge.AddEventToChangeHandler(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.EventDelegateBridge.RemoveEventFromChangeHandler(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.EventDelegateBridge.AddEventInputChangeHandler(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.EventDelegateBridge.RemoveEventInputChangeHandler(window, part) end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.FilterScriptBridge
luaBridge.UIBridge.FilterScriptBridge = {}

---@return luaBridge.UIBridge.FilterScriptBridge
function luaBridge.UIBridge.FilterScriptBridge.new() end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.FilterScriptBridge.SetScaleVal(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.FilterScriptBridge.GetScaleVal(window, part) end

--- src/bindings/ui/GameObjectsBinding.cpp
---@class luaBridge.UIBridge.GameObjectBridge
luaBridge.UIBridge.GameObjectBridge = {}

---@param text string?
---@param on boolean
function luaBridge.UIBridge.GameObjectBridge.SetActiveByFindByPath(text, on) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.GameObjectBridge.name(window, part) end

---@param window number
---@param part number
---@param on? boolean
---@return Node
function luaBridge.UIBridge.GameObjectBridge.GetGameObject(window, part, on) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.GameObjectBridge.nameSet(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.GameObjectBridge.activeInHierarchy(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.GameObjectBridge.activeSelf(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.GameObjectBridge.SetActive(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.GameObjectBridge.SetRuleDepth(window, part, number) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.GameObjectBridge.GetBoundsSize(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.GameObjectBridge.LayerIsShowInCamera(window, part, on) end

---@return luaBridge.UIBridge.GameObjectBridge
function luaBridge.UIBridge.GameObjectBridge.new() end

--- src/bindings/ui/GameObjectsBinding.cpp
---@class luaBridge.UIBridge.GameObjectUtilBridge
luaBridge.UIBridge.GameObjectUtilBridge = {}

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.GameObjectUtilBridge.GetGameObjectName(window, part) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2 boolean
---@return integer
function luaBridge.UIBridge.GameObjectUtilBridge.GetComponentInParentPrefabBinder(window, part, on1, on2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on? boolean
---@return boolean
function luaBridge.UIBridge.GameObjectUtilBridge.IsParentCheckSafe(window, part, number1, number2, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on? boolean
---@return boolean
function luaBridge.UIBridge.GameObjectUtilBridge.IsParentLua(window, part, number1, number2, on) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
function luaBridge.UIBridge.GameObjectUtilBridge.makeGoGray(window, part, on1, on2, on3) end

---@param window number
---@param part number
function luaBridge.UIBridge.GameObjectUtilBridge.ResetPositionScrollView(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.GameObjectUtilBridge.GetPathLua(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.GameObjectUtilBridge.SetParentToOtherObj(window, part, number1, number2) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.GameObjectUtilBridge.CallClickToBtn(window, part, on) end

---@return luaBridge.UIBridge.GameObjectUtilBridge
function luaBridge.UIBridge.GameObjectUtilBridge.new() end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.MotionSinModelBridge
luaBridge.UIBridge.MotionSinModelBridge = {}

---@return luaBridge.UIBridge.MotionSinModelBridge
function luaBridge.UIBridge.MotionSinModelBridge.new() end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MotionSinModelBridge.SetModelMotionEnabled(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MotionSinModelBridge.GetModelMotionEnabled(window, part) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyMenuListBridge
luaBridge.UIBridge.MyMenuListBridge = {}

---@return luaBridge.UIBridge.MyMenuListBridge
function luaBridge.UIBridge.MyMenuListBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyMenuListBridge.GetIsAutoCreatePos(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyMenuListBridge.SetIsAutoCreatePos(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyMenuListBridge.GetState(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyMenuListBridge.SetState(window, part, on) end

---@param window number
---@param part number
---@param on boolean
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyMenuListBridge.DoMenuActiveEX(window, part, on, number1, number2, number3) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyMenuListBridge.DoMenuActive(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyMenuListBridge.DoAgainstMenuActive(window, part, number1, number2, number3) end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.MyRenderItemBridge
luaBridge.UIBridge.MyRenderItemBridge = {}

---@return luaBridge.UIBridge.MyRenderItemBridge
function luaBridge.UIBridge.MyRenderItemBridge.new() end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyRenderItemBridge.SetAlpha(window, part, number) end

--- src/bindings/ui/ListBinding.cpp
---@class luaBridge.UIBridge.MyReusableGridBridge
luaBridge.UIBridge.MyReusableGridBridge = {}

---@return luaBridge.UIBridge.MyReusableGridBridge
function luaBridge.UIBridge.MyReusableGridBridge.new() end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.MyReusableGridBridge.SetItemLoadPath(window, part, text) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyReusableGridBridge.SetData(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyReusableGridBridge.DeleteSomeData(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyReusableGridBridge.AddSomeData(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyReusableGridBridge.ScrollTo(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyReusableGridBridge.OnClear(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyReusableGridBridge.DoOnDestroy(window, part) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyTreeBridge
luaBridge.UIBridge.MyTreeBridge = {}

---@return luaBridge.UIBridge.MyTreeBridge
function luaBridge.UIBridge.MyTreeBridge.new() end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.MyTreeBridge.SetTitleAndItemName(window, part, text1, text2) end

---@param window number
---@param part number
---@param numberList number[]?
---@param textList1 string[]?
---@param textList2 string[]?
---@param textList3 string[]?
---@param onList boolean[]?
---@return list<integer>
function luaBridge.UIBridge.MyTreeBridge.SetData(window, part, numberList, textList1, textList2, textList3, onList) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyTreeBridge.ResetScrollViewPos(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeBridge.GetNeedAutoClose(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyTreeBridge.SetNeedAutoClose(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeBridge.GetNeedAutoCloseSelectOne(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyTreeBridge.SetNeedAutoCloseSelectOne(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeBridge.GetNeedParentEvet(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyTreeBridge.SetNeedParentEvet(window, part, on) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyTreeItemBridge
luaBridge.UIBridge.MyTreeItemBridge = {}

---@return luaBridge.UIBridge.MyTreeItemBridge
function luaBridge.UIBridge.MyTreeItemBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeItemBridge.GetTreeItemExpand(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param text1 string?
---@param text2 string?
---@param number2 number
---@param text3 string?
---@param on boolean
function luaBridge.UIBridge.MyTreeItemBridge.SetMyTreeData(window, part, number1, text1, text2, number2, text3, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeItemBridge.GetSelected(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyTreeItemBridge.SetSelected(window, part, on) end

--- src/bindings/ui/TreeBinding.cpp
---@class luaBridge.UIBridge.MyTreeTitleItemBridge
luaBridge.UIBridge.MyTreeTitleItemBridge = {}

---@return luaBridge.UIBridge.MyTreeTitleItemBridge
function luaBridge.UIBridge.MyTreeTitleItemBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.GetMyTreeExpand(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.GetHasChild(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.SetHasChild(window, part, on) end

---@param window number
---@param part number
---@param number number
---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param on1 boolean
---@param text4 string?
---@param text5 string?
---@param on2? boolean
---@param on3? boolean
function luaBridge.UIBridge.MyTreeTitleItemBridge.SetData(window, part, number, text1, text2, text3, on1, text4, text5, on2, on3) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyTreeTitleItemBridge.SetTextColor(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyTreeTitleItemBridge.RemoveClick(window, part, number) end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.MyUIAnimationGroupBridge
luaBridge.UIBridge.MyUIAnimationGroupBridge = {}

---@return luaBridge.UIBridge.MyUIAnimationGroupBridge
function luaBridge.UIBridge.MyUIAnimationGroupBridge.new() end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
---@param text3 string?
---@param text4 string?
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
---@param on1? boolean
---@param on2? boolean
function luaBridge.UIBridge.MyUIAnimationGroupBridge.SetUIAnimScaleData(window, part, text1, text2, text3, text4, number1, number2, number3, number4, on1, on2) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.MyUIAnimationGroupBridge.PlayUIAnim(window, part, text) end

---@param object1 Object?
---@param object2 Object?
---@return boolean
function luaBridge.UIBridge.MyUIAnimationGroupBridge.__eq(object1, object2) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.MyUIButtonBridge
luaBridge.UIBridge.MyUIButtonBridge = {}

---@return luaBridge.UIBridge.MyUIButtonBridge
function luaBridge.UIBridge.MyUIButtonBridge.new() end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.MyUIButtonBridge.SetExtraSprite(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetHoverChange(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetHoverChange(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetPressChange(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetPressChange(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetDisabledChange(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetDisabledChange(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetHoverBgChange(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetHoverBgChange(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetPressBgChange(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetPressBgChange(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIButtonBridge.GetDisabledBgChange(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetDisabledBgChange(window, part, on) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextColor(window, part, numberList) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.UpdateDefaultTextColor(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextHover(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextHover(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextPress(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextPress(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextDisabled(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextDisabled(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectColorHover(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectColorHover(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectColorPress(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectColorPress(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectColorDisabled(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectColorDisabled(window, part, numberList) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextHoverOffsetX(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextHoverOffsetX(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextPressOffsetX(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextPressOffsetX(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextDisabledOffsetX(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextDisabledOffsetX(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextHoverOffsetY(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextHoverOffsetY(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextPressOffsetY(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextPressOffsetY(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextDisabledOffsetY(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextDisabledOffsetY(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectXHover(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectXHover(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectXPress(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectXPress(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectXDisabled(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectXDisabled(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectYHover(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectYHover(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectYPress(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectYPress(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIButtonBridge.GetTextEffectYDisabled(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIButtonBridge.SetTextEffectYDisabled(window, part, number) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.MyUIButtonBridge.SetText(window, part, text) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.MyUIButtonBridge.SetState(window, part, number, on) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.MyUIDragScrollViewBridge
luaBridge.UIBridge.MyUIDragScrollViewBridge = {}

---@return luaBridge.UIBridge.MyUIDragScrollViewBridge
function luaBridge.UIBridge.MyUIDragScrollViewBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.GetAutoFind(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.SetAutoFind(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.GetStarted(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIDragScrollViewBridge.SetStarted(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIDragScrollViewBridge.DoOnPan(window, part, number1, number2) end

--- src/bindings/ui/GridBinding.cpp
---@class luaBridge.UIBridge.MyUIGridBridge : luaBridge.UIBridge.UIGridBridge
luaBridge.UIBridge.MyUIGridBridge = {}

---@return luaBridge.UIBridge.MyUIGridBridge
function luaBridge.UIBridge.MyUIGridBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIGridBridge.arrangement(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.SetData(window, part, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIGridBridge.SetContainer(window, part, number1, number2) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIGridBridge.GetIsMoveTween(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.SetIsMoveTween(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIGridBridge.GetJustOneMoveTween(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.SetJustOneMoveTween(window, part, on) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.MyUIGridBridge.SetItemLoadPath(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.DoRefresh(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.DoPosInteger(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.DoClear(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.ClearForRes(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.DoOnDestroy(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.CallReposition(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUIGridBridge.GetMaxPerLine(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIGridBridge.SetMaxPerLine(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIGridBridge.customSetPos(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIGridBridge.customSetPos_set(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.ConstrainWithinPanel(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIGridBridge.StartHideItem(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.MyUIGridBridge.StartMoveItem(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridBridge.ResetItemTween(window, part) end

--- src/bindings/ui/GridBinding.cpp
---@class luaBridge.UIBridge.MyUIGridExBridge : luaBridge.UIBridge.MyUIGridBridge
luaBridge.UIBridge.MyUIGridExBridge = {}

---@return luaBridge.UIBridge.MyUIGridExBridge
function luaBridge.UIBridge.MyUIGridExBridge.new() end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIGridExBridge.SetOnceInitCount(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIGridExBridge.DoOnDestroyEx(window, part) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.MyUIIrregularSliderBridge
luaBridge.UIBridge.MyUIIrregularSliderBridge = {}

---@return luaBridge.UIBridge.MyUIIrregularSliderBridge
function luaBridge.UIBridge.MyUIIrregularSliderBridge.new() end

---@param window number
---@param part number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param number number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.SetStageNum(window, part, numberList1, numberList2, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2? number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.F_SetValueEx(window, part, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2? number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.F_SetValue(window, part, number1, number2) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUIIrregularSliderBridge.GetCurValue(window, part) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.MyUIScrollBarBridge
luaBridge.UIBridge.MyUIScrollBarBridge = {}

---@return luaBridge.UIBridge.MyUIScrollBarBridge
function luaBridge.UIBridge.MyUIScrollBarBridge.new() end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUIScrollBarBridge.GetBtnStep(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetBtnStep(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIScrollBarBridge.DoForceUpdate(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUIScrollBarBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetValue(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetValueForce(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUIScrollBarBridge.GetBarSize(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIScrollBarBridge.SetBarSize(window, part, number) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.MyUIScrollViewBridge
luaBridge.UIBridge.MyUIScrollViewBridge = {}

---@return luaBridge.UIBridge.MyUIScrollViewBridge
function luaBridge.UIBridge.MyUIScrollViewBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUIScrollViewBridge.GetPixelFix(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUIScrollViewBridge.SetPixelFix(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIScrollViewBridge.DoScroll(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIScrollViewBridge.SetDragAmountAndUpdate(window, part, number1, number2) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUIScrollViewBridge.DoScrollNoActivite(window, part, number) end

---@param window number
---@param part number
---@param on? boolean
function luaBridge.UIBridge.MyUIScrollViewBridge.DoUpdateScrollbars(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUIScrollViewBridge.RegiestGetSection(window, part, number1, number2, number3) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIScrollViewBridge.RemoveGetSection(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUIScrollViewBridge.GetVerticalBoundPanelRatio(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIScrollViewBridge.StopSpringPanel(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUIScrollViewBridge.StartSpringPanel(window, part, number1, number2) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUIScrollViewBridge.RemoveSpringPanel(window, part) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.MyUISliderBridge
luaBridge.UIBridge.MyUISliderBridge = {}

---@return luaBridge.UIBridge.MyUISliderBridge
function luaBridge.UIBridge.MyUISliderBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetDir(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUISliderBridge.SetDir(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUISliderBridge.GetGrowTime(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUISliderBridge.SetGrowTime(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUISliderBridge.GetIsAutoClear(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUISliderBridge.SetIsAutoClear(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetW1(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUISliderBridge.SetW1(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.DoF_SetValueEx(window, part, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.DoF_SetValue(window, part, number1, number2) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetImgBaseWidth(window, part) end

---@param window number
---@param part number
---@param number number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.SetImgBaseWidth(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUISliderBridge.GetFillVal(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUISliderBridge.SetProgressType(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetProgressType(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUISliderBridge.SetDecimalDigits(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUISliderBridge.GetDecimalDigits(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUISliderBridge.SetMaxVal(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUISliderBridge.GetMaxVal(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUISliderBridge.DoF_SetFullVal(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUISliderBridge.DoF_ClearInfo(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.SetFgSize(window, part, number1, number2) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.MyUISliderBridge.GetFgSize(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUISliderBridge.SetBgSize(window, part, number1, number2) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.MyUISliderBridge.GetBgSize(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUISliderBridge.ClearData(window, part) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.MyUITabBridge
luaBridge.UIBridge.MyUITabBridge = {}

---@return luaBridge.UIBridge.MyUITabBridge
function luaBridge.UIBridge.MyUITabBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUITabBridge.GetSelectHandler(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUITabBridge.SetSelectHandler(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.MyUITabBridge.GetSelectIndex(window, part) end

---@param window number
---@param part number
---@param number number
---@param on? boolean
function luaBridge.UIBridge.MyUITabBridge.SetSelectIndex(window, part, number, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITabBridge.ResetNoClick(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITabBridge.ResetClickOne(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITabBridge.ClearIndex(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUITabBridge.InActiveTab(window, part, number) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUITabBridge.SetCurIndexBtnEnable(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.MyUITabBridge.ActiveTab(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITabBridge.Layout(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUITabBridge.SetTab(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.MyUITabBridge.SetTabContent(window, part, number1, number2, number3) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITabBridge.ClearTab(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITabBridge.Destory(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@return integer
function luaBridge.UIBridge.MyUITabBridge.GetTabIndex(window, part, number1, number2) end

---@param callback number
---@param tab number
function luaBridge.UIBridge.MyUITabBridge.SelectTabCallback(callback, tab) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUITabBridge.SetEnableSelect(window, part, on) end

--- src/bindings/ui/ListBinding.cpp
---@class luaBridge.UIBridge.MyUITableBridge
luaBridge.UIBridge.MyUITableBridge = {}

---@return luaBridge.UIBridge.MyUITableBridge
function luaBridge.UIBridge.MyUITableBridge.new() end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.MyUITableBridge.SetData(window, part, number1, number2) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.MyUITableBridge.GetIsMoveTween(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUITableBridge.SetIsMoveTween(window, part, on) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.MyUITableBridge.SetItemLoadPath(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITableBridge.DoRefresh(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITableBridge.DoPosInteger(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITableBridge.DoClear(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITableBridge.DoOnDestroy(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.MyUITableBridge.Reposition(window, part) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.MyUITableBridge.GetTableSize(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUITableBridge.GetXOffset(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.MyUITableBridge.GetYOffset(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.MyUITableBridge.SetHideInactive(window, part, on) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.PageComponentBridge
luaBridge.UIBridge.PageComponentBridge = {}

---@return luaBridge.UIBridge.PageComponentBridge
function luaBridge.UIBridge.PageComponentBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.PageComponentBridge.GetCurrentPage(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.PageComponentBridge.SetCurrentPage(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.PageComponentBridge.GetTotalPage(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.PageComponentBridge.SetTotalPage(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.PageComponentBridge.GetFrontPage(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.PageComponentBridge.SetFrontPage(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.PageComponentBridge.GetIsPageLoop(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.PageComponentBridge.SetIsPageLoop(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.PageComponentBridge.GetIsBorderGray(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.PageComponentBridge.SetIsBorderGray(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.PageComponentBridge.PageSetting(window, part, number1, number2, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.PageComponentBridge.Start(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.PageComponentBridge.SetHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.PageComponentBridge.RemoveHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.PageComponentBridge.CallonHandler(window, part, number) end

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

---@param window number
---@param part number
---@param text string?
---@param on boolean
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.AddComponent(window, part, text, on) end

---@param window number
---@param part number
---@param text string?
---@param on boolean
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.CreateSubComponent(window, part, text, on) end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
---@param on1 boolean
---@param on2 boolean
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.FindComponent(window, part, text1, text2, on1, on2) end

---@param window number
---@param part number
---@param text string?
---@param on boolean
---@param number? number
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.InstantiateComponent(window, part, text, on, number) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2 boolean
---@param on3? boolean
function luaBridge.UIBridge.PrefabBinderBridge:DestroyComponent(window, part, on1, on2, on3) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2 boolean
---@return Object
function luaBridge.UIBridge.PrefabBinderBridge.GetComponent(window, part, on1, on2) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.IsBinder(window, part) end

---@param number number
---@return string
function luaBridge.UIBridge.PrefabBinderBridge.GetResNameByFatherId(number) end

---@param number number
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.HasBinder(number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.PrefabBinderBridge.GetBinderVarCount(window, part) end

---@param window number
---@param part number
---@param values table?
function luaBridge.UIBridge.PrefabBinderBridge.BindLuaObj(window, part, values) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.PrefabBinderBridge.IsCanBindLuaObj(window, part) end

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

---@param callback number
---@param x number
---@param y number
---@param width number
---@param height number
function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteShareScreenCache2(callback, x, y, width, height) end

function luaBridge.UIBridge.ScreenCaptureBridge.ExecuteDestoryShareScreenCache() end

--- src/bindings/ui/TransformBinding.cpp
---@class luaBridge.UIBridge.TransformBridge
luaBridge.UIBridge.TransformBridge = {}

---@param window number
---@param part number
function luaBridge.UIBridge.TransformBridge.ResetTransform(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TransformBridge.RemoveParent(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TransformBridge.SetParentToLayer(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on? boolean
---@return boolean
function luaBridge.UIBridge.TransformBridge.SetParent(window, part, number1, number2, on) end

---@param window number
---@param part number
---@param on? boolean
function luaBridge.UIBridge.TransformBridge.SetParentActive(window, part, on) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetPosition(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetPositionXYZ(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetRotate(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetRotateXYZ(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalRotate(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalRotateXYZ(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalPosition(window, part) end

---@param window number
---@param part number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalPositionXYZ(window, part, unused1, unused2, unused3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetEulerAngles(window, part) end

---@param window number
---@param part number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetEulerAnglesXYZ(window, part, unused1, unused2, unused3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalEulerAngles(window, part) end

---@param window number
---@param part number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalEulerAnglesXYZ(window, part, unused1, unused2, unused3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetScale(window, part) end

---@param window number
---@param part number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetScaleXYZ(window, part, unused1, unused2, unused3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.GetLocalScale(window, part) end

---@param window number
---@param part number
---@param unused1 any
---@param unused2 any
---@param unused3 any
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.GetLocalScaleXYZ(window, part, unused1, unused2, unused3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetPosition(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetLocalPosition(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetRotate(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetLocalRotate(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetEulerAngles(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetLocalEulerAngles(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TransformBridge.SetLocalScale(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.WorldToLocalMatrixMultiplyPoint3x4(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.WorldToLocalMatrixMultiplyPoint3x4XYZ(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.InverseTransformPoint(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.InverseTransformPointXYZ(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return Vector3
function luaBridge.UIBridge.TransformBridge.TransformPoint(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return number
---@return number
---@return number
function luaBridge.UIBridge.TransformBridge.TransformPointXYZ(window, part, number1, number2, number3) end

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

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetFrom(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenAlphaBridge.SetFrom(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetTo(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenAlphaBridge.SetTo(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetAlpha(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenAlphaBridge.SetAlpha(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.TweenAlphaBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenAlphaBridge.SetValue(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenAlphaBridge.SetStartToCurrentValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenAlphaBridge.SetEndToCurrentValue(window, part) end

---@param window number
---@param part number
---@param seconds number
---@param from number
---@param to number
---@param delay number
function luaBridge.UIBridge.TweenAlphaBridge.Begin(window, part, seconds, from, to, delay) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenCallbackBridge
luaBridge.UIBridge.TweenCallbackBridge = {}

---@return luaBridge.UIBridge.TweenCallbackBridge
function luaBridge.UIBridge.TweenCallbackBridge.new() end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenCallbackBridge.SetOnUpdate(window, part, number) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenColorBridge
luaBridge.UIBridge.TweenColorBridge = {}

---@return luaBridge.UIBridge.TweenColorBridge
function luaBridge.UIBridge.TweenColorBridge.new() end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetColorFrom(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetColorFrom(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetColorTo(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetColorTo(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetSelfColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetSelfColor(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.TweenColorBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.TweenColorBridge.SetValue(window, part, numberList) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenColorBridge.SetStartToCurrentValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenColorBridge.SetEndToCurrentValue(window, part) end

---@param window number
---@param part number
---@param seconds number
---@param from number[]?
---@param to number[]?
---@param delay number
function luaBridge.UIBridge.TweenColorBridge.Begin(window, part, seconds, from, to, delay) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenHeightBridge
luaBridge.UIBridge.TweenHeightBridge = {}

---@return luaBridge.UIBridge.TweenHeightBridge
function luaBridge.UIBridge.TweenHeightBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.TweenHeightBridge.GetFrom(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenHeightBridge.SetFrom(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.TweenHeightBridge.GetTo(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenHeightBridge.SetTo(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.TweenHeightBridge.GetUpdateTable(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.TweenHeightBridge.SetUpdateTable(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.TweenHeightBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenHeightBridge.SetValue(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenHeightBridge.SetStartToCurrentValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenHeightBridge.SetEndToCurrentValue(window, part) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenPositionBridge
luaBridge.UIBridge.TweenPositionBridge = {}

---@return luaBridge.UIBridge.TweenPositionBridge
function luaBridge.UIBridge.TweenPositionBridge.new() end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetFrom(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenPositionBridge.SetFrom(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetTo(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenPositionBridge.SetTo(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.TweenPositionBridge.GetWorldSpace(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.TweenPositionBridge.SetWorldSpace(window, part, on) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetPosition(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenPositionBridge.SetPosition(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenPositionBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenPositionBridge.SetValue(window, part, number1, number2, number3) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenPositionBridge.awake(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenPositionBridge.SetStartToCurrentValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenPositionBridge.SetEndToCurrentValue(window, part) end

---@param window number
---@param part number
---@param seconds number
---@param fromX number
---@param fromY number
---@param fromZ number
---@param toX number
---@param toY number
---@param toZ number
---@param delay number
function luaBridge.UIBridge.TweenPositionBridge.Begin(window, part, seconds, fromX, fromY, fromZ, toX, toY, toZ, delay) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenRotationBridge
luaBridge.UIBridge.TweenRotationBridge = {}

---@return luaBridge.UIBridge.TweenRotationBridge
function luaBridge.UIBridge.TweenRotationBridge.new() end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenRotationBridge.GetFrom(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenRotationBridge.SetFrom(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenRotationBridge.GetTo(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenRotationBridge.SetTo(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param seconds number
---@param fromX number
---@param fromY number
---@param fromZ number
---@param toX number
---@param toY number
---@param toZ number
---@param delay number
function luaBridge.UIBridge.TweenRotationBridge.Begin(window, part, seconds, fromX, fromY, fromZ, toX, toY, toZ, delay) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.TweenScaleBridge
luaBridge.UIBridge.TweenScaleBridge = {}

---@return luaBridge.UIBridge.TweenScaleBridge
function luaBridge.UIBridge.TweenScaleBridge.new() end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetFrom(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenScaleBridge.SetFrom(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetTo(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenScaleBridge.SetTo(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.TweenScaleBridge.GetUpdateTableState(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.TweenScaleBridge.SetUpdateTableState(window, part, on) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenScaleBridge.SetValue(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.TweenScaleBridge.SetTweenFactor(window, part, number) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.TweenScaleBridge.GetScale(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.TweenScaleBridge.SetScale(window, part, number1, number2, number3) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenScaleBridge.SetStartToCurrentValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.TweenScaleBridge.SetEndToCurrentValue(window, part) end

---@param window number
---@param part number
---@param seconds number
---@param fromX number
---@param fromY number
---@param fromZ number
---@param toX number
---@param toY number
---@param toZ number
---@param delay number
function luaBridge.UIBridge.TweenScaleBridge.Begin(window, part, seconds, fromX, fromY, fromZ, toX, toY, toZ, delay) end

--- src/bindings/ui/AtlasBinding.cpp
---@class luaBridge.UIBridge.UIAtlasBridge
luaBridge.UIBridge.UIAtlasBridge = {}

---@return luaBridge.UIBridge.UIAtlasBridge
function luaBridge.UIBridge.UIAtlasBridge.new() end

---@param window number
---@param part number
---@return Tessark.CommonSystem.UICommon.UI.UIAtlas
function luaBridge.UIBridge.UIAtlasBridge.GetAtlas(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIAtlasBridge.premultipliedAlpha(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIAtlasBridge.pixelSize(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIAtlasBridge.pixelSizeSet(window, part, number) end

---@param window number
---@param part number
---@param text string?
---@return string
function luaBridge.UIBridge.UIAtlasBridge.GetRandomSprite(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIAtlasBridge.MarkSpriteListAsChanged(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIAtlasBridge.SortAlphabetically(window, part) end

---@param window number
---@param part number
---@return list<string>
function luaBridge.UIBridge.UIAtlasBridge.GetListOfSprites(window, part) end

---@param window number
---@param part number
---@param text string?
---@return list<string>
function luaBridge.UIBridge.UIAtlasBridge.GetListOfSpritesMatch(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIAtlasBridge.MarkAsChanged(window, part) end

--- src/bindings/ui/SpriteBinding.cpp
---@class luaBridge.UIBridge.UIBasicSpriteBridge
luaBridge.UIBridge.UIBasicSpriteBridge = {}

---@return luaBridge.UIBridge.UIBasicSpriteBridge
function luaBridge.UIBridge.UIBasicSpriteBridge.new() end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIBasicSpriteBridge.fillAmount(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIBasicSpriteBridge.fillAmountSet(window, part, number) end

function luaBridge.UIBridge.UIBasicSpriteBridge.InitTempData() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIBasicSpriteBridge.GetMinWidth(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIBasicSpriteBridge.GetMinHeight(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.invert(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.invertSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.hasBorder(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIBasicSpriteBridge.GetPremultipliedAlpha(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIBasicSpriteBridge.GetPixelSize(window, part) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.UIButtonBridge
luaBridge.UIBridge.UIButtonBridge = {}

---@return luaBridge.UIBridge.UIButtonBridge
function luaBridge.UIBridge.UIButtonBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIButtonBridge.dragHighlight(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.dragHighlightSet(window, part, on) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIButtonBridge.hoverSprite(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.hoverSpriteSet(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIButtonBridge.pressedSprite(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.pressedSpriteSet(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIButtonBridge.disabledSprite(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.disabledSpriteSet(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIButtonBridge.pixelSnap(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.pixelSnapSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIButtonBridge.GetIsEnabled(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.SetIsEnabled(window, part, on) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIButtonBridge.normalSprite(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIButtonBridge.normalSpriteSet(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIButtonBridge.OnDragOver(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIButtonBridge.OnDragOut(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIButtonBridge.OnClick(window, part) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.UIButtonBridge.SetState(window, part, number, on) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.UIButtonColorBridge
luaBridge.UIBridge.UIButtonColorBridge = {}

---@return luaBridge.UIBridge.UIButtonColorBridge
function luaBridge.UIBridge.UIButtonColorBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIButtonColorBridge.GetIsEnabled(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIButtonColorBridge.SetIsEnabled(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIButtonColorBridge.ResetDefaultColor(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIButtonColorBridge.CacheDefaultColor(window, part) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.UIButtonColorBridge.SetState(window, part, number, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIButtonColorBridge.UpdateColor(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIButtonColorBridge.SetSize(window, part, number1, number2) end

--- src/bindings/ui/ButtonBinding.cpp
---@class luaBridge.UIBridge.UIButtonScaleBridge
luaBridge.UIBridge.UIButtonScaleBridge = {}

---@return luaBridge.UIBridge.UIButtonScaleBridge
function luaBridge.UIBridge.UIButtonScaleBridge.new() end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.UIButtonScaleBridge.GetHoverPos(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIButtonScaleBridge.SetHoverPos(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.UIButtonScaleBridge.GetPressedPos(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIButtonScaleBridge.SetPressedPos(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIButtonScaleBridge.GetDuration(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIButtonScaleBridge.SetDuration(window, part, number) end

--- src/bindings/ui/CameraBinding.cpp
---@class luaBridge.UIBridge.UICameraBridge
luaBridge.UIBridge.UICameraBridge = {}

---@return luaBridge.UIBridge.UICameraBridge
function luaBridge.UIBridge.UICameraBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.evtsGoToColliders(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.evtsGoToCollidersSet(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UICameraBridge.evtReceiverMask(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.evtReceiverMaskSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.debug(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.debugSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useMouse(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useMouseSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useTouch(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useTouchSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.allowMultiTouch(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.allowMultiTouchSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useKeyboard(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useKeyboardSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.useController(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.useControllerSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.stickyTooltip(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.stickyTooltipSet(window, part, on) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.tooltipDelay(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.tooltipDelaySet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.longPressTooltip(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.longPressTooltipSet(window, part, on) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.doubleClickInterval(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.doubleClickIntervalSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.mouseDragThreshold(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.mouseDragThresholdSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.mouseClickThreshold(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.mouseClickThresholdSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.touchDragThreshold(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.touchDragThresholdSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.touchClickThreshold(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.touchClickThresholdSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UICameraBridge.rangeDistance(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UICameraBridge.rangeDistanceSet(window, part, number) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UICameraBridge.horizontalAxisName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.horizontalAxisNameSet(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UICameraBridge.verticalAxisName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.verticalAxisNameSet(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UICameraBridge.horizontalPanAxisName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.horizontalPanAxisNameSet(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UICameraBridge.verticalPanAxisName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.verticalPanAxisNameSet(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UICameraBridge.scrollAxisName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UICameraBridge.scrollAxisNameSet(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.commandClick(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICameraBridge.commandClickSet(window, part, on) end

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

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UICameraBridge.IsHoveredSameObject(window, part) end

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

---@param window number
---@param part number
function luaBridge.UIBridge.UICameraBridge.ProcessMouse(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UICameraBridge.ProcessTouches(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UICameraBridge.ProcessOthers(window, part) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2 boolean
function luaBridge.UIBridge.UICameraBridge.ProcessTouch(window, part, on1, on2) end

function luaBridge.UIBridge.UICameraBridge.CancelNextTooltip() end

function luaBridge.UIBridge.UICameraBridge.HideTooltip() end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.UICenterOnChildBridge
luaBridge.UIBridge.UICenterOnChildBridge = {}

---@return luaBridge.UIBridge.UICenterOnChildBridge
function luaBridge.UIBridge.UICenterOnChildBridge.new() end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UICenterOnChildBridge.SetEnable(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UICenterOnChildBridge.Recenter(window, part) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.UICenterOnSelectBridger
luaBridge.UIBridge.UICenterOnSelectBridger = {}

---@return luaBridge.UIBridge.UICenterOnSelectBridger
function luaBridge.UIBridge.UICenterOnSelectBridger.new() end

---@param window number
---@param part number
function luaBridge.UIBridge.UICenterOnSelectBridger.OnSelect(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UICenterOnSelectBridger.StopSpring(window, part) end

--- src/bindings/ui/DragDropBinding.cpp
---@class luaBridge.UIBridge.UIDragDropItemBridge
luaBridge.UIBridge.UIDragDropItemBridge = {}

---@return luaBridge.UIBridge.UIDragDropItemBridge
function luaBridge.UIBridge.UIDragDropItemBridge.new() end

---@param window number
---@param part number
---@param copiedWindow number
---@param copiedPart number
---@param id number
---@param onDrop number
---@param onRefuse number
function luaBridge.UIBridge.UIDragDropItemBridge.AddComponent(window, part, copiedWindow, copiedPart, id, onDrop, onRefuse) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIDragDropItemBridge.SetRestriction(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIDragDropItemBridge.SetPressAndHoldDelay(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIDragDropItemBridge.SetInteractable(window, part, number) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIDragDropItemBridge.SetTriggerManual(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIDragDropItemBridge.TriggerDrag(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIDragDropItemBridge.SetPressDragDis(window, part, number) end

---@return integer
function luaBridge.UIBridge.UIDragDropItemBridge.GetDraggedItemsCount() end

--- src/bindings/ui/EventListenerBinding.cpp
---@class luaBridge.UIBridge.UIEventListenerBridge
---@field lisDic table<string, list<string>>
luaBridge.UIBridge.UIEventListenerBridge = {}

---@return luaBridge.UIBridge.UIEventListenerBridge
function luaBridge.UIBridge.UIEventListenerBridge.new() end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonSubmit(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonSubmit(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonBeforeClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonBeforeClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonAfterClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonAfterClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDoubleClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDoubleClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonHover(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonHover(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonSelect(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonSelect(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonScroll(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonScroll(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragStart(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragStart(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragOver(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragOver(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragOut(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragOut(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonDragEnd(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonDragEnd(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonKey(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonKey(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonTooltip(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonTooltip(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistOnPress(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveOnPress(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RegistonClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.RemoveonClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonSubmit(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDoubleClick(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragStart(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragOver(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragOut(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.CallonDragEnd(window, part, number) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallonHover(window, part, number, on) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallonSelect(window, part, number, on) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallonTooltip(window, part, number, on) end

---@param window number
---@param part number
---@param number number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.CallOnPress(window, part, number, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonScroll(window, part, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.CallonKey(window, part, number1, number2) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnSubmit(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnClick(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnDoubleClick(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragStart(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragOver(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragOut(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.OnDragEnd(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnHover(window, part, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnPress(window, part, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnSelect(window, part, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIEventListenerBridge.OnTooltip(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.OnScroll(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.OnKey(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIEventListenerBridge.OnDrag(window, part, number1, number2) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIEventListenerBridge.OnDrop(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIEventListenerBridge.Clear(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIEventListenerBridge.parameter(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIEventListenerBridge.parameterSet(window, part, text) end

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

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIFontBridge.texWidth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIFontBridge.texWidthSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIFontBridge.texHeight(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIFontBridge.texHeightSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.hasSymbols(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.premultipliedAlphaShader(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.packedFontShader(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIFontBridge.spriteName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIFontBridge.spriteNameSet(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.isValid(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIFontBridge.defaultSize(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIFontBridge.defaultSizeSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIFontBridge.isDynamic(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIFontBridge.MarkAsChanged(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIFontBridge.UpdateUVRect(window, part) end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UIFontBridge.AddSymbol(window, part, text1, text2) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIFontBridge.RemoveSymbol(window, part, text) end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UIFontBridge.RenameSymbolBefore(window, part, text1, text2) end

---@param window number
---@param part number
---@param text string?
---@return boolean
function luaBridge.UIBridge.UIFontBridge.UsesSprite(window, part, text) end

--- src/bindings/ui/GridBinding.cpp
---@class luaBridge.UIBridge.UIGridBridge
luaBridge.UIBridge.UIGridBridge = {}

---@return luaBridge.UIBridge.UIGridBridge
function luaBridge.UIBridge.UIGridBridge.new() end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIGridBridge.cellWidth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIGridBridge.cellWidthSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIGridBridge.cellHeight(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIGridBridge.cellHeightSet(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIGridBridge.pivotSet(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIGridBridge.Reposition(window, part) end

--- src/bindings/ui/InputBinding.cpp
---@class luaBridge.UIBridge.UIInputBridge
luaBridge.UIBridge.UIInputBridge = {}

---@return luaBridge.UIBridge.UIInputBridge
function luaBridge.UIBridge.UIInputBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetInputType(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetInputType(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetOnReturnKey(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetOnReturnKey(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetKeyboardType(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetKeyboardType(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsHideInput(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetIsHideInput(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsSelectAllTextOnFocus(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetIsSelectAllTextOnFocus(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetValidation(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetValidation(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetCharacterLimit(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetCharacterLimit(window, part, number) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetSavedAs(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetSavedAs(window, part, text) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.AddSubmitEventHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.RemoveSubmitEventHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.AddChangeEventHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.RemoveChangeEventHandler(window, part, number) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetActiveTextColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetActiveTextColor(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetCaretColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetCaretColor(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetSelectionColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetSelectionColor(window, part, numberList) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetNeedSelRestEncodeState(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetNeedSelRestEncodeState(window, part, on) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetDefaultText(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetDefaultText(window, part, text) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIInputBridge.GetDefaultColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIInputBridge.SetDefaultColor(window, part, numberList) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsInputShouldBeHidden(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetText(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetTextByteLength(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetText(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIInputBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetValue(window, part, text) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIInputBridge.SetSymbolStr(window, part, text) end

---@param window number
---@param part number
---@param text string?
---@param on? boolean
function luaBridge.UIBridge.UIInputBridge.Set(window, part, text, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetSelected(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetSelected(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIInputBridge.GetIsSelected(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.SetIsSelected(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetCursorPosition(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetCursorPosition(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetSelectionStart(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetSelectionStart(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIInputBridge.GetSelectedEnd(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIInputBridge.SetSelectedEnd(window, part, number) end

---@param window number
---@param part number
---@param text string?
---@return string
function luaBridge.UIBridge.UIInputBridge.Validate(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.Start(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.OnSelect(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.Update(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIInputBridge.OnPress(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIInputBridge.OnDrag(window, part, number1, number2) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.Submit(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.UpdateLabel(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.RemoveFocus(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.SaveValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIInputBridge.LoadValue(window, part) end

--- src/bindings/ui/LabelBinding.cpp
---@class luaBridge.UIBridge.UILabelBridge
luaBridge.UIBridge.UILabelBridge = {}

---@return luaBridge.UIBridge.UILabelBridge
function luaBridge.UIBridge.UILabelBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.finalFontSize(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.GetIsAnchoredHorizontally(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.GetIsAnchoredVertically(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UILabelBridge.text(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UILabelBridge.textSet(window, part, text) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.defaultFontSize(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.fontSize(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.fontSizeSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.applyGradient(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.applyGradientSet(window, part, on) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UILabelBridge.gradientTop(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UILabelBridge.gradientTopSet(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UILabelBridge.gradientBottom(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UILabelBridge.gradientBottomSet(window, part, numberList) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.spacingX(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.spacingXSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.spacingY(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.spacingYSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.useFloatSpacing(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.useFloatSpacingSet(window, part, on) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UILabelBridge.floatSpacingX(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.floatSpacingXSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UILabelBridge.floatSpacingY(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.floatSpacingYSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UILabelBridge.effectiveSpacingY(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UILabelBridge.effectiveSpacingX(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.overflowEllipsis(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.overflowEllipsisSet(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.overflowWidth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.overflowWidthSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.supportEncoding(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.supportEncodingSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.multiLine(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.multiLineSet(window, part, on) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UILabelBridge.GetLocalCorners(window, part) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UILabelBridge.GetWorldCorners(window, part) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UILabelBridge.GetDrawingDimensions(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.maxLineCount(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.maxLineCountSet(window, part, number) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UILabelBridge.effectColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UILabelBridge.effectColorSet(window, part, numberList) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UILabelBridge.effectDistance(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UILabelBridge.effectDistanceSet(window, part, number1, number2) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.quadsPerCharacter(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UILabelBridge.processedText(window, part) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UILabelBridge.printedSize(window, part) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UILabelBridge.GetLocalSize(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UILabelBridge.printedText(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UILabelBridge.MarkAsChanged(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UILabelBridge.MakePixelPerfect(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UILabelBridge.AssumeNaturalSize(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param on boolean
---@return integer
function luaBridge.UIBridge.UILabelBridge.GetCharacterIndexAtPositionVec3(window, part, number1, number2, number3, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on boolean
---@return integer
function luaBridge.UIBridge.UILabelBridge.GetCharacterIndexAtPositionVec2(window, part, number1, number2, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.OnHover(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return string
function luaBridge.UIBridge.UILabelBridge.GetUrlAtPositionVec3(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UILabelBridge.GetUrlAtPositionVec2(window, part, number1, number2) end

---@param window number
---@param part number
---@param number number
---@return string
function luaBridge.UIBridge.UILabelBridge.GetUrlAtCharacterIndex(window, part, number) end

---@param window number
---@param part number
---@param text string?
---@return integer
function luaBridge.UIBridge.UILabelBridge.CalculateOffsetToFit(window, part, text) end

---@param window number
---@param part number
---@param text string?
---@param number1 number
---@param number2 number
---@return string
function luaBridge.UIBridge.UILabelBridge.SubstringCalculateOffset(window, part, text, number1, number2) end

---@param window number
---@param part number
function luaBridge.UIBridge.UILabelBridge.SetCurrentProgress(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UILabelBridge.SetCurrentPercent(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.SetCurrentSelection(window, part, number) end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
---@param number? number
---@return boolean
function luaBridge.UIBridge.UILabelBridge.Wrap(window, part, text1, text2, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UILabelBridge.UpdateUIText(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.SetAlignment(window, part, number) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UILabelBridge.SetGray(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.overflowMethod(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.overflowMethodSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UILabelBridge.effectStyle(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UILabelBridge.effectStyleSet(window, part, number) end

--- src/bindings/ui/EffectBinding.cpp
---@class luaBridge.UIBridge.UIMaterialBridge
luaBridge.UIBridge.UIMaterialBridge = {}

---@return luaBridge.UIBridge.UIMaterialBridge
function luaBridge.UIBridge.UIMaterialBridge.new() end

---@param window number
---@param part number
---@param text string?
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIMaterialBridge.SetTextureOffset(window, part, text, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIMaterialBridge.SetMainTexOffset(window, part, number1, number2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIMaterialBridge.SetTex2Offset(window, part, number1, number2) end

---@param window number
---@param part number
---@param text string?
---@return Vector2
function luaBridge.UIBridge.UIMaterialBridge.GetTextureOffset(window, part, text) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIMaterialBridge.GetMainTexOffset(window, part) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIMaterialBridge.GetTex2Offset(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIMaterialBridge.SetMainTexAlpha(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIMaterialBridge.SetAlphaPropertyBlock(window, part, number) end

---@param window number
---@param part number
---@param text string?
---@param color Color
function luaBridge.UIBridge.UIMaterialBridge:SetColor(window, part, text, color) end

---@param window number
---@param part number
---@param text string?
---@return Color
function luaBridge.UIBridge.UIMaterialBridge:GetColor(window, part, text) end

---@param window number
---@param part number
---@param text string?
---@param number number
function luaBridge.UIBridge.UIMaterialBridge:SetInt(window, part, text, number) end

---@param window number
---@param part number
---@param text string?
---@return integer
function luaBridge.UIBridge.UIMaterialBridge:GetInt(window, part, text) end

---@param window number
---@param part number
---@param text string?
---@param number number
function luaBridge.UIBridge.UIMaterialBridge:SetFloat(window, part, text, number) end

---@param window number
---@param part number
---@param text string?
---@return number
function luaBridge.UIBridge.UIMaterialBridge:GetFloat(window, part, text) end

---@param window number
---@param part number
---@param text string?
---@param vector4 Vector4
function luaBridge.UIBridge.UIMaterialBridge:SetVector(window, part, text, vector4) end

---@param window number
---@param part number
---@param text string?
---@return Vector4
function luaBridge.UIBridge.UIMaterialBridge:GetVector(window, part, text) end

--- src/bindings/ui/PanelBinding.cpp
---@class luaBridge.UIBridge.UIPanelBridge
luaBridge.UIBridge.UIPanelBridge = {}

---@return luaBridge.UIBridge.UIPanelBridge
function luaBridge.UIBridge.UIPanelBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.showInPanelTool(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.showInPanelToolSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.generateNormals(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.generateNormalsSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.generateUV2(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.generateUV2Set(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.widgetsAreStatic(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.widgetsAreStaticSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.cullWhileDragging(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.cullWhileDraggingSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.alwaysOnScreen(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.alwaysOnScreenSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.anchorOffset(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.anchorOffsetSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.softBorderPadding(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.softBorderPaddingSet(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.startingRenderQueue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPanelBridge.startingRenderQueueSet(window, part, number) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UIPanelBridge.drawCallClipRange(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPanelBridge.drawCallClipRangeSet(window, part, number1, number2, number3, number4) end

---@return integer
function luaBridge.UIBridge.UIPanelBridge.nextUnusedDepth() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.GetCanBeAnchored(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIPanelBridge.GetAlpha(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPanelBridge.SetAlpha(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.depth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPanelBridge.depthSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.sortingOrder(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPanelBridge.sortingOrderSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIPanelBridge.width(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIPanelBridge.height(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.halfPixelOffset(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.usedForUI(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPanelBridge.clipCount(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.hasClipping(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.hasCumulativeClipping(window, part) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIPanelBridge.clipOffset(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.clipOffsetSet(window, part, number1, number2) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UIPanelBridge.baseClipRegion(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPanelBridge.baseClipRegionSet(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UIPanelBridge.finalClipRegion(window, part) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIPanelBridge.clipSoftness(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPanelBridge.clipSoftnessSet(window, part, number1, number2) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UIPanelBridge.GetLocalCorners(window, part) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UIPanelBridge.GetWorldCorners(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPanelBridge.Invalidate(window, part, on) end

---@param window number
---@param part number
---@param number number
---@return number
function luaBridge.UIBridge.UIPanelBridge.CalculateFinalAlpha(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIPanelBridge.SetRect(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@param numberList3 number[]?
---@param numberList4 number[]?
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.IsVisible(window, part, numberList1, numberList2, numberList3, numberList4) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@return boolean
function luaBridge.UIBridge.UIPanelBridge.IsVisibleWorldPos(window, part, number1, number2, number3) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPanelBridge.RebuildAllDrawCalls(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPanelBridge.SetDirty(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPanelBridge.ParentHasChanged(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPanelBridge.SortWidgets(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPanelBridge.Refresh(window, part) end

---@param window number
---@param part number
---@param numberList1 number[]?
---@param numberList2 number[]?
---@return Vector3
function luaBridge.UIBridge.UIPanelBridge.CalculateConstrainOffset(window, part, numberList1, numberList2) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIPanelBridge.GetViewSize(window, part) end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.UIPlayAnimationBridge
luaBridge.UIBridge.UIPlayAnimationBridge = {}

---@return luaBridge.UIBridge.UIPlayAnimationBridge
function luaBridge.UIBridge.UIPlayAnimationBridge.new() end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPlayAnimationBridge.SetClipName(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIPlayAnimationBridge.GetClipName(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.SetResetOnPlay(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.GetResetOnPlay(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.GetClearSelection(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.SetClearSelection(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPlayAnimationBridge.AddEventHandler(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPlayAnimationBridge.RemoveEventHandler(window, part) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2? boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.Play(window, part, on1, on2) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPlayAnimationBridge.Sample(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPlayAnimationBridge.PlayForward(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPlayAnimationBridge.PlayReverse(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPlayAnimationBridge.StopAnim(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPlayAnimationBridge.ResumeAnim(window, part, number) end

---@param window number
---@param part number
---@param text string?
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPlayAnimationBridge.SetAnimProgress(window, part, text, number1, number2) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPlayAnimationBridge.SetLoopEnable(window, part, on) end

--- src/bindings/ui/AnimationBinding.cpp
---@class luaBridge.UIBridge.UIPlaySoundBridge
luaBridge.UIBridge.UIPlaySoundBridge = {}

---@return luaBridge.UIBridge.UIPlaySoundBridge
function luaBridge.UIBridge.UIPlaySoundBridge.new() end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIPlaySoundBridge.volume(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPlaySoundBridge.volumeSet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIPlaySoundBridge.pitch(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPlaySoundBridge.pitchSet(window, part, number) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPlaySoundBridge.OnHover(window, part, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPlaySoundBridge.OnPress(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPlaySoundBridge.OnClick(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPlaySoundBridge.OnSelect(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPlaySoundBridge.Play(window, part) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.UIPopupListBridge
luaBridge.UIBridge.UIPopupListBridge = {}

---@return luaBridge.UIBridge.UIPopupListBridge
function luaBridge.UIBridge.UIPopupListBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetFontSize(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.SetFontSize(window, part, number) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetBackgroundSprite(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetBackGroundSprite(window, part, text) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetHighlightSprite(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetHighlightSprite(window, part, text) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetPosition(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.SetPosition(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetAlignment(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.SetAlignment(window, part, number) end

---@param window number
---@param part number
---@return list<string>
function luaBridge.UIBridge.UIPopupListBridge.GetItems(window, part) end

---@param window number
---@param part number
---@param textList string[]?
function luaBridge.UIBridge.UIPopupListBridge.SetItems(window, part, textList) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIPopupListBridge.GetPadding(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIPopupListBridge.SetPadding(window, part, number1, number2) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIPopupListBridge.GetTextColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIPopupListBridge.SetTextColor(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIPopupListBridge.GetBackgroundColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIPopupListBridge.SetBackgroundColor(window, part, numberList) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIPopupListBridge.GetHighlightColor(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIPopupListBridge.SetHighlightColor(window, part, numberList) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetIsAnimated(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetIsAnimated(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetIsLocalized(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetIsLocalized(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetSeparatePanel(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetSeparatePanel(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetOverlap(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.SetOverlap(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIPopupListBridge.GetOpenOn(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.SetOpenOn(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetKeepValue(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIPopupListBridge.SetKeepValue(window, part, on) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.UIPopupListBridge.GetStartingPosition(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIPopupListBridge.SetStartingPosition(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.AddEventHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.RemoveEventHandler(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.GetIsOpen(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetValue(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIPopupListBridge.isColliderEnabled(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UIPopupListBridge.GetSelection(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.SetSelection(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.Clear(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.AddItem(window, part, text) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UIPopupListBridge.RemoveItem(window, part, text) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.Start(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIPopupListBridge.OnNavigate(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.Close(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.CloseSelf(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.OnClick(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.OnDoubleClick(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIPopupListBridge.Show(window, part) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.UIProgressBarBridge
luaBridge.UIBridge.UIProgressBarBridge = {}

---@return luaBridge.UIBridge.UIProgressBarBridge
function luaBridge.UIBridge.UIProgressBarBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIProgressBarBridge.GetNumberOfSteps(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.SetNumberOfSteps(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.RegistonDragFinished(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.RemoveonDragFinished(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.CallonDragFinished(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.AddEventHandler(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.RemoveEventHandler(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIProgressBarBridge.GetFillDirection(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.SetFillDirection(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIProgressBarBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.SetValue(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIProgressBarBridge.GetAlpha(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIProgressBarBridge.SetAlpha(window, part, number) end

---@param window number
---@param part number
---@param number number
---@param on? boolean
function luaBridge.UIBridge.UIProgressBarBridge.Set(window, part, number, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIProgressBarBridge.Start(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIProgressBarBridge.Update(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIProgressBarBridge.ForceUpdate(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIProgressBarBridge.OnPan(window, part, number1, number2) end

--- src/bindings/ui/RectBinding.cpp
---@class luaBridge.UIBridge.UIRectBridge
luaBridge.UIBridge.UIRectBridge = {}

---@return luaBridge.UIBridge.UIRectBridge
function luaBridge.UIBridge.UIRectBridge.new() end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIRectBridge.finalAlpha(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIRectBridge.finalAlphaSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.isFullyAnchored(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.GetIsAnchoredHorizontally(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.GetIsAnchoredVertically(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.GetCanBeAnchored(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRectBridge.isAnchored(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIRectBridge.GetAlpha(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIRectBridge.SetAlpha(window, part, number) end

---@param window number
---@param part number
---@param number number
---@return number
function luaBridge.UIBridge.UIRectBridge.CalculateFinalAlpha(window, part, number) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UIRectBridge.GetLocalCorners(window, part) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UIRectBridge.GetWorldCorners(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIRectBridge.Invalidate(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIRectBridge.UpdateAnchors(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIRectBridge.SetScreenRect(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIRectBridge.ResetAnchors(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIRectBridge.ResetAndUpdateAnchors(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIRectBridge.SetRect(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIRectBridge.ParentHasChanged(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIRectBridge.SetAnchorTransform(window, part, on) end

--- src/bindings/ui/RectBinding.cpp
---@class luaBridge.UIBridge.UIRootBridge
luaBridge.UIBridge.UIRootBridge = {}

---@return luaBridge.UIBridge.UIRootBridge
function luaBridge.UIBridge.UIRootBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIRootBridge.manualWidth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIRootBridge.manualWidthSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIRootBridge.manualHeight(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIRootBridge.manualHeightSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIRootBridge.minimumHeight(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIRootBridge.minimumHeightSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIRootBridge.maximumHeight(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIRootBridge.maximumHeightSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.fitWidth(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.fitWidthSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.fitHeight(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.fitHeightSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.adjustByDPI(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.adjustByDPISet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIRootBridge.shrinkPortraitUI(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIRootBridge.shrinkPortraitUISet(window, part, on) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIRootBridge.activeHeight(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIRootBridge.pixelSizeAdjustment(window, part) end

---@param window number
---@param part number
---@param number number
---@return number
function luaBridge.UIBridge.UIRootBridge.GetPixelSizeAdjustment(window, part, number) end

---@param window number
---@param part number
---@param on? boolean
function luaBridge.UIBridge.UIRootBridge.UpdateScale(window, part, on) end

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

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIScrollBarBridge.GetScrollValue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollBarBridge.SetScrollValue(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIScrollBarBridge.GetBarSize(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollBarBridge.SetBarSize(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollBarBridge.ForceUpdate(window, part) end

--- src/bindings/ui/ScrollBinding.cpp
---@class luaBridge.UIBridge.UIScrollViewBridge
luaBridge.UIBridge.UIScrollViewBridge = {}

---@return luaBridge.UIBridge.UIScrollViewBridge
function luaBridge.UIBridge.UIScrollViewBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetMovement(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetMovement(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetDragEffect(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetDragEffect(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetRestrictWithinPanel(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetRestrictWithinPanel(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetConstrainOnDrag(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetConstrainOnDrag(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetDisableDragIfFits(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetDisableDragIfFits(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetiOSDragEmulation(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetiOSDragEmulation(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetSmoothDragStart(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetSmoothDragStart(window, part, on) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIScrollViewBridge.GetScrollWheelFactor(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetScrollWheelFactor(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIScrollViewBridge.GetMomentumAmount(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetMomentumAmount(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIScrollViewBridge.GetDampenStrength(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetDampenStrength(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetShowScrollBars(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetShowScrollBars(window, part, number) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIScrollViewBridge.GetCustomMovement(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIScrollViewBridge.SetCustomMovement(window, part, number1, number2) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIScrollViewBridge.GetContentPivot(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.SetContentPivot(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonDragStarted(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonDragStarted(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.CallonDragStarted(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonDragFinished(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonDragFinished(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.CallonDragFinished(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonDragingMoving(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonDragingMoving(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RegistonStoppedMoving(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.RemoveonStoppedMoving(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.GetIsDragging(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.canMoveHorizontally(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.canMoveVertically(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.shouldMoveHorizontally(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.shouldMoveVertically(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.CheckScrollbars(window, part) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2? boolean
---@param on3? boolean
---@return boolean
function luaBridge.UIBridge.UIScrollViewBridge.RestrictWithinBounds(window, part, on1, on2, on3) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.DisableSpring(window, part) end

---@param window number
---@param part number
---@param on? boolean
function luaBridge.UIBridge.UIScrollViewBridge.UpdateScrollbars(window, part, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.SetDragAmount(window, part, number1, number2, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.InvalidateBounds(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.ResetPosition(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.UpdatePosition(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.OnScrollBar(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
function luaBridge.UIBridge.UIScrollViewBridge.MoveRelative(window, part, number1, number2, number3) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIScrollViewBridge.Press(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.Drag(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIScrollViewBridge.Scroll(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIScrollViewBridge.LateUpdate(window, part) end

--- src/bindings/ui/BarBinding.cpp
---@class luaBridge.UIBridge.UISliderBridge
luaBridge.UIBridge.UISliderBridge = {}

---@return luaBridge.UIBridge.UISliderBridge
function luaBridge.UIBridge.UISliderBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISliderBridge.isColliderEnabled(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UISliderBridge.GetSliderValue(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISliderBridge.SetSliderValue(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISliderBridge.GetInverted(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UISliderBridge.SetInverted(window, part, on) end

--- src/bindings/ui/SpriteBinding.cpp
---@class luaBridge.UIBridge.UISpriteAnimationBridge
luaBridge.UIBridge.UISpriteAnimationBridge = {}

---@return luaBridge.UIBridge.UISpriteAnimationBridge
function luaBridge.UIBridge.UISpriteAnimationBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.frameIndex(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISpriteAnimationBridge.frameIndexSet(window, part, number) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.useClientData(window, part, on) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UISpriteAnimationBridge.clientSpritePrefix(window, part, text) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISpriteAnimationBridge.clientLoopStartIndex(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISpriteAnimationBridge.clientLoopEndIndex(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISpriteAnimationBridge.clientLoopIndexDigit(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.frames(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.framesPerSecond(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISpriteAnimationBridge.framesPerSecondSet(window, part, number) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UISpriteAnimationBridge.namePrefix(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UISpriteAnimationBridge.namePrefixSet(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.loop(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.loopSet(window, part, on) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.pixelSnapSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISpriteAnimationBridge.isPlaying(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UISpriteAnimationBridge.RebuildSpriteList(window, part) end

---@param text1 string?
---@param text2 string?
---@return integer
function luaBridge.UIBridge.UISpriteAnimationBridge.StrCompAB(text1, text2) end

---@param window number
---@param part number
function luaBridge.UIBridge.UISpriteAnimationBridge.Play(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UISpriteAnimationBridge.Pause(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UISpriteAnimationBridge.ResetToBeginning(window, part) end

--- src/bindings/ui/SpriteBinding.cpp
---@class luaBridge.UIBridge.UISpriteBridge
luaBridge.UIBridge.UISpriteBridge = {}

---@return luaBridge.UIBridge.UISpriteBridge
function luaBridge.UIBridge.UISpriteBridge.new() end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UISpriteBridge.spriteName(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UISpriteBridge.spriteNameSet(window, part, text) end

---@param window number
---@param part number
---@param text1 string?
---@param text2 string?
function luaBridge.UIBridge.UISpriteBridge.loadSpriteName(window, part, text1, text2) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UISpriteBridge.setAtlas(window, part, number1, number2) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UISpriteBridge.getAtlasName(window, part) end

---@param window number
---@param part number
---@return string
function luaBridge.UIBridge.UISpriteBridge.name(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UISpriteBridge.nameSet(window, part, text) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISpriteBridge.isValid(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISpriteBridge.applyGradient(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UISpriteBridge.applyGradientSet(window, part, on) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UISpriteBridge.GetBorder(window, part) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UISpriteBridge.GetPixelSize(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UISpriteBridge.GetMinWidth(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UISpriteBridge.GetMinHeight(window, part) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UISpriteBridge.GetDrawingDimensions(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UISpriteBridge.GetPremultipliedAlpha(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UISpriteBridge.MakePixelPerfect(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UISpriteBridge.setSpriteType(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UISpriteBridge.getSpriteType(window, part) end

---@param window number
---@param part number
---@param text string?
function luaBridge.UIBridge.UISpriteBridge.SetIconEquipName(window, part, text) end

---@overload fun(window: number, part: number, number1: number, number2: number, number3: number)
---@param window number
---@param part number
---@param red1 number
---@param green1 number
---@param blue1 number
---@param red2 number
---@param green2 number
---@param blue2 number
---@param red3 number
---@param green3 number
---@param blue3 number
function luaBridge.UIBridge.UISpriteBridge.SetIconFlowColor(window, part, red1, green1, blue1, red2, green2, blue2, red3, green3, blue3) end

---@param window number
---@param part number
function luaBridge.UIBridge.UISpriteBridge.ClearIconFlowEffect(window, part) end

--- src/bindings/ui/TextureBinding.cpp
---@class luaBridge.UIBridge.UITextureBridge
luaBridge.UIBridge.UITextureBridge = {}

---@return luaBridge.UIBridge.UITextureBridge
function luaBridge.UIBridge.UITextureBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UITextureBridge.GetPremultipliedAlpha(window, part) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UITextureBridge.GetBorder(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UITextureBridge.SetBorder(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UITextureBridge.GetDrawingDimensions(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UITextureBridge.fixedAspect(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UITextureBridge.setSize(window, part, number1, number2) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UITextureBridge.GetSize(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UITextureBridge.fixedAspectSet(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITextureBridge.MakePixelPerfect(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITextureBridge.SetMainTextureByPhoto(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param on boolean
function luaBridge.UIBridge.UITextureBridge.SetMainTexture(window, part, number1, number2, on) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UITextureBridge.SetUVRect(window, part, number1, number2, number3, number4) end

--- src/bindings/ui/ChoiceBinding.cpp
---@class luaBridge.UIBridge.UIToggleBridge
luaBridge.UIBridge.UIToggleBridge = {}

---@return luaBridge.UIBridge.UIToggleBridge
function luaBridge.UIBridge.UIToggleBridge.new() end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIToggleBridge.GetGroup(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIToggleBridge.SetGroup(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetInvertSpriteState(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetInvertSpriteState(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetStartsActive(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetStartsActive(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetInstantTween(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetInstantTween(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetOptionCanBeNone(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetOptionCanBeNone(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIToggleBridge.AddEventHandler(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIToggleBridge.RemoveEventHandler(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetValue(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetValue(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetIsColliderEnabled(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIToggleBridge.GetIsChecked(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIToggleBridge.SetIsChecked(window, part, on) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2? boolean
function luaBridge.UIBridge.UIToggleBridge.Set(window, part, on1, on2) end

--- src/bindings/ui/TweenBinding.cpp
---@class luaBridge.UIBridge.UITweenerBridge
luaBridge.UIBridge.UITweenerBridge = {}

---@return luaBridge.UIBridge.UITweenerBridge
function luaBridge.UIBridge.UITweenerBridge.new() end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UITweenerBridge.delay(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITweenerBridge.delaySet(window, part, number) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UITweenerBridge.duration(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITweenerBridge.durationSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UITweenerBridge.tweenGroup(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITweenerBridge.tweenGroupSet(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITweenerBridge.tweenStyleSet(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITweenerBridge.ResetToBeginning(window, part) end

---@param window number
---@param part number
---@param on? boolean
function luaBridge.UIBridge.UITweenerBridge.Play(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITweenerBridge.PlayForward(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITweenerBridge.PlayReverse(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITweenerBridge.AddEventHandler(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITweenerBridge.RemoveEventHandler(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITweenerBridge.SetStartToCurrentValue(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UITweenerBridge.SetEndToCurrentValue(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UITweenerBridge.GetMethod(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UITweenerBridge.SetMethod(window, part, number) end

--- src/bindings/ui/WidgetBinding.cpp
---@class luaBridge.UIBridge.UIWidgetBridge
luaBridge.UIBridge.UIWidgetBridge = {}

---@return luaBridge.UIBridge.UIWidgetBridge
function luaBridge.UIBridge.UIWidgetBridge.new() end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.autoResizeBoxCollider(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.autoResizeBoxColliderSet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.hideIfOffScreen(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.hideIfOffScreenSet(window, part, on) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.aspectRatio(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.aspectRatioSet(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.fillGeometry(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.fillGeometrySet(window, part, on) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.isForceRayHit(window, part) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.isForceRayHitSet(window, part, on) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.pivotSet(window, part, number) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIWidgetBridge.GetPivot(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.width(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.height(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.widthSet(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.heightSet(window, part, number) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
function luaBridge.UIBridge.UIWidgetBridge.SetDimensions(window, part, number1, number2) end

---@param window number
---@param part number
---@return Color
function luaBridge.UIBridge.UIWidgetBridge.color(window, part) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIWidgetBridge.SetColor(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.GetAlpha(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.SetAlpha(window, part, number) end

---@param window number
---@param part number
---@param number number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.CalculateFinalAlpha(window, part, number) end

---@param window number
---@param part number
---@param number number
---@return number
function luaBridge.UIBridge.UIWidgetBridge.CalculateCumulativeAlpha(window, part, number) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.isVisible(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.hasVertices(window, part) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.GetGrayState(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.depth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.depthSet(window, part, number) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.raycastDepth(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.SetChildrenDepth(window, part, number) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWidgetBridge.AddChildrenDepth(window, part, number) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UIWidgetBridge.GetLocalCorners(window, part) end

---@param window number
---@param part number
---@return list<Vector3>
function luaBridge.UIBridge.UIWidgetBridge.GetWorldCorners(window, part) end

---@param window number
---@param part number
---@return Vector2
function luaBridge.UIBridge.UIWidgetBridge.GetLocalSize(window, part) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.UIWidgetBridge.localCenter(window, part) end

---@param window number
---@param part number
---@return Vector3
function luaBridge.UIBridge.UIWidgetBridge.worldCenter(window, part) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UIWidgetBridge.GetDrawingDimensions(window, part) end

---@param window number
---@param part number
---@return Vector4
function luaBridge.UIBridge.UIWidgetBridge.GetBorder(window, part) end

---@param window number
---@param part number
---@param numberList number[]?
function luaBridge.UIBridge.UIWidgetBridge.SetBorder(window, part, numberList) end

---@param window number
---@param part number
---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.UIBridge.UIWidgetBridge.SetRect(window, part, number1, number2, number3, number4) end

---@param window number
---@param part number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.hasBoxCollider(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.ResizeCollider(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.GetMinWidth(window, part) end

---@param window number
---@param part number
---@return integer
function luaBridge.UIBridge.UIWidgetBridge.GetMinHeight(window, part) end

---@param window number
---@param part number
---@param on1 boolean
---@param on2 boolean
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.UpdateVisibility(window, part, on1, on2) end

---@param window number
---@param part number
---@param number number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.UpdateTransform(window, part, number) end

---@param window number
---@param part number
---@param number number
---@return boolean
function luaBridge.UIBridge.UIWidgetBridge.UpdateGeometry(window, part, number) end

---@param window number
---@param part number
---@param on boolean
function luaBridge.UIBridge.UIWidgetBridge.Invalidate(window, part, on) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.SetDirty(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.MarkAsChanged(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.RemoveFromPanel(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.CheckLayer(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.ParentHasChanged(window, part) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWidgetBridge.MakePixelPerfect(window, part) end

--- src/bindings/ui/ListBinding.cpp
---@class luaBridge.UIBridge.UIWrapContentBridge
luaBridge.UIBridge.UIWrapContentBridge = {}

---@return luaBridge.UIBridge.UIWrapContentBridge
function luaBridge.UIBridge.UIWrapContentBridge.new() end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWrapContentBridge.SortAlphabetically(window, part) end

---@param window number
---@param part number
---@param number number
function luaBridge.UIBridge.UIWrapContentBridge.RegOnInitializeItem(window, part, number) end

---@param window number
---@param part number
function luaBridge.UIBridge.UIWrapContentBridge.UnRegOnInitializeItem(window, part) end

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

---@param id number
---@param window number
---@param layer number
---@param anchorMode number
---@param x number
---@param y number
---@param isLocal boolean
---@param dims boolean
---@param direction string?
---@param hasOpening boolean
---@param hidesScene boolean
---@param showsItself boolean
---@param hidesItself boolean
---@param hidesMainScreen boolean
---@param dimming number
---@param animation number
---@param onTapBeside number
---@param isOnTop? boolean
function luaBridge.load.UIShowFacade.OpenView(id, window, layer, anchorMode, x, y, isLocal, dims, direction, hasOpening, hidesScene, showsItself, hidesItself, hidesMainScreen, dimming, animation, onTapBeside, isOnTop) end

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

---@param films string[]?
---@param onStart number
---@param onStop number
---@param onWindow number
---@param isPlaced boolean
---@param fromX number
---@param fromY number
---@param fromZ number
---@param toX number
---@param toY number
---@param toZ number
---@param angle number
function luaBridge.manager.CutSceneBridgeManager.ActiveCutScenes(films, onStart, onStop, onWindow, isPlaced, fromX, fromY, fromZ, toX, toY, toZ, angle) end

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

---@param figure number
---@param x number
---@param y number
---@param direction number
---@param scale number
---@param isImportant boolean
---@param isShown boolean
---@param onReady? number
---@param unused? number
---@param onMoveEnd? number
---@param pickKind? number
---@param world? number
---@param hearsAnimationEvents? boolean
---@param hasSimplerEffects? boolean
---@return integer
function luaBridge.manager.DisplayBridgeManager.CreateDisplayObject(figure, x, y, direction, scale, isImportant, isShown, onReady, unused, onMoveEnd, pickKind, world, hearsAnimationEvents, hasSimplerEffects) end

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

---@param figure number
---@param size number
function luaBridge.manager.DisplayBridgeManager.SetSize(figure, size) end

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

---@param figure number
---@param red number
---@param green number
---@param blue number
function luaBridge.manager.DisplayBridgeManager.SetVecColor(figure, red, green, blue) end

---@param number number
function luaBridge.manager.DisplayBridgeManager.ResetColor(number) end

---@param figure number
---@param alpha number
function luaBridge.manager.DisplayBridgeManager.ForceSetAlpha(figure, alpha) end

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

---@param figure number
---@param mountPoint number
---@param feature string?
---@param isAnimated boolean
---@param scale number
---@param flag boolean
---@param x number
---@param y number
---@param z number
---@param scalesWithFigure boolean
---@return boolean
function luaBridge.manager.DisplayBridgeManager.AttachByInfo(figure, mountPoint, feature, isAnimated, scale, flag, x, y, z, scalesWithFigure) end

---@param figure number
---@param mountPoint number
---@param feature string?
---@return boolean
function luaBridge.manager.DisplayBridgeManager.DetachObject(figure, mountPoint, feature) end

---@param figure number
---@param mountPoint number
---@param feature string?
---@param isShown boolean
function luaBridge.manager.DisplayBridgeManager.SetAttachVisible(figure, mountPoint, feature, isShown) end

---@param figure number
---@param mountPoint number
---@param feature string?
---@param red number
---@param green number
---@param blue number
function luaBridge.manager.DisplayBridgeManager.SetAttachObjectColor(figure, mountPoint, feature, red, green, blue) end

---@param number1 number
---@param number2 number
---@param text string?
function luaBridge.manager.DisplayBridgeManager.ResetAttachObjectColor(number1, number2, text) end

---@param number1 number
---@param number2 number
---@param number3 number
---@param number4 number
function luaBridge.manager.DisplayBridgeManager.SetAttachDisplayColor(number1, number2, number3, number4) end

---@param mount number
---@param rider number
---@param mountPoint number
---@param flag? boolean
function luaBridge.manager.DisplayBridgeManager.AddRefObject(mount, rider, mountPoint, flag) end

---@param mount number
---@param rider number
function luaBridge.manager.DisplayBridgeManager.RemoveRefObject(mount, rider) end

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

---@param element number
---@param caster number
---@param target number
---@param casterX number
---@param casterY number
---@param casterZ number
---@param targetX number
---@param targetY number
---@param targetZ number
---@param casterYaw number
---@param targetYaw number
---@param force boolean
---@param onAnimationEnd number
---@param onEnd number
---@param onHit number
---@param animationSpeed number
---@param otherAnimationSpeed number
---@param speed number
---@param unused boolean
---@param world number
---@param flyModel string?
---@param linearFlyModel string?
---@param splineFlyModel string?
---@param specialFlyModel string?
---@param startsFromNow boolean
---@param linkModel string?
---@param dropX number
---@param dropY number
---@param dropZ number
---@param dropped number
---@param onTrackHit number
---@param endsItself boolean
---@param scale number
---@param scaleX number
---@param scaleZ number
---@param skippedSeconds number
---@param trackTimes string?
---@return integer
function luaBridge.manager.ElementBridgeManager.CreateElementCombine(element, caster, target, casterX, casterY, casterZ, targetX, targetY, targetZ, casterYaw, targetYaw, force, onAnimationEnd, onEnd, onHit, animationSpeed, otherAnimationSpeed, speed, unused, world, flyModel, linearFlyModel, splineFlyModel, specialFlyModel, startsFromNow, linkModel, dropX, dropY, dropZ, dropped, onTrackHit, endsItself, scale, scaleX, scaleZ, skippedSeconds, trackTimes) end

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

---@param window number
---@param part number
---@param targetWindow number
---@param targetPart number
---@param radius number
---@param isVertical boolean
---@param onTurn? number
---@param onStart? number
---@param onEnd? number
---@return integer
function luaBridge.manager.RoundRotateBridgeManager.RegDrag(window, part, targetWindow, targetPart, radius, isVertical, onTurn, onStart, onEnd) end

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

---@param fogRed number
---@param fogGreen number
---@param fogBlue number
---@param density number
---@param attenuation number
---@param height number
---@param mix number
---@param speed1 number
---@param angle1 number
---@param scaleX1 number
---@param scaleY1 number
---@param distortion1 number
---@param distortionSpeed1 number
---@param speed2 number
---@param angle2 number
---@param scaleX2 number
---@param scaleY2 number
---@param distortion2 number
---@param distortionSpeed2 number
---@param cloudRed number
---@param cloudGreen number
---@param cloudBlue number
---@param cloud number
---@param cloudSpeed number
---@param cloudAngle number
---@param cloudScaleX number
---@param cloudScaleY number
---@param extra number
---@param unused number
function luaBridge.manager.SceneBridgeManager:SetEffectParams(fogRed, fogGreen, fogBlue, density, attenuation, height, mix, speed1, angle1, scaleX1, scaleY1, distortion1, distortionSpeed1, speed2, angle2, scaleX2, scaleY2, distortion2, distortionSpeed2, cloudRed, cloudGreen, cloudBlue, cloud, cloudSpeed, cloudAngle, cloudScaleX, cloudScaleY, extra, unused) end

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
---@param text2 string|long?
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
---@param text3 string|long?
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
---@param bytes string|list<integer>?
---@return boolean
function luaBridge.utils.FileUtilBridge.CreateFile(text1, text2, bytes) end

---@param text1 string?
---@param text2 string?
---@param bytes string|list<integer>?
---@return boolean
function luaBridge.utils.FileUtilBridge.AppendFile(text1, text2, bytes) end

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

---@param text? string|long?
---@return string
function luaBridge.utils.LongUtil.LongToULong(text) end

---@param text? string|long?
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

---@param text? string|long?
---@param unused? any
---@return number
---@return number
function luaBridge.utils.LongUtil.LongToHighLow(text, unused) end

---@param text? string|long?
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

---@param text? string|long?
---@return number
function luaBridge.utils.LongUtil.LongToNumber(text) end

---@param text? string|long?
---@return number
function luaBridge.utils.LongUtil.ULongToNumber(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.LongFromStr(text) end

---@param text? string?
---@return string
function luaBridge.utils.LongUtil.ULongFromStr(text) end

---@param text? string|long?
---@return string
function luaBridge.utils.LongUtil.ToLongStr(text) end

---@param text? string|long?
---@return string
function luaBridge.utils.LongUtil.ToULongStr(text) end

---@param text1? string|long?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ToLongStrFormat(text1, text2) end

---@param text1? string|long?
---@param text2? string?
---@return string
function luaBridge.utils.LongUtil.ToULongStrFormat(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.LongAdd(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.ULongAdd(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.LongSub(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.ULongSub(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return number
function luaBridge.utils.LongUtil.LongSubToNumber(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return number
function luaBridge.utils.LongUtil.ULongSubToNumber(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.LongMul(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.ULongMul(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.LongDiv(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return string
function luaBridge.utils.LongUtil.ULongDiv(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
---@return boolean
function luaBridge.utils.LongUtil.LongEqual(text1, text2) end

---@param text1? string|long?
---@param text2? string|long?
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

---@param text string|long?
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

---@param x number
---@param y number
---@param z number
---@param axisX number
---@param axisY number
---@param axisZ number
---@param degrees number
---@return Vector3
function luaBridge.utils.UIUtilBridge.Vector3Rotate(x, y, z, axisX, axisY, axisZ, degrees) end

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
