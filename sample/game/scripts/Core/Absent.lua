-- What the framework may call of things that this game doesn't have. Whoever brings one defines its table before.

local absent = {
    CharacterMgr = { "RoleReShow", "GetMultiPlayerHandles" },
    ChatCacheMgr = { "AddPrivateByJson" },
    ClickStreamMgr = { "SendData_Get" },
    GameMapManager = { "Get_MapMask_TransparentMapID", "SetBoxShowHandler" },
    LuaCustomResourceMgr = { "CsCallCustomResLoaded" },
    LuaExtraPackageLoaderController = { "OnResUpdateProgressHandler" },
    LuaGlobal = { "init", "SetCSVInited", "SetEngineInit", "initComponnent", "SetShouldLockMsg", "GetShouldLockMsg",
                  "ShowExit", "OnApplicationQuitCheck", "OnQualityLevelChange", "collectgarbage_count",
                  "collectgarbage_gc", "JudgeIsInOtherPackage", "AlertMessage" },
    LuaGlobalData = { "GetIp", "GetPort" },
    LuaHttpManager = { "OnHttpResponse", "OnHttpError" },
    LuaOffLineReconnect = { "SetFocus", "JudgeTimePaddingVal", "SetPreFocusTimeVal" },
    LuaPhoneReceive = { "OnReceiveSwitchAccount", "OnReceiveNetState", "OnReciveWinSDKEntrustEvent", "OnPayResult",
                        "OnReceiveAudioState", "OnBackToGameLogin", "OnWebUrl", "OnMovieClose", "CallBackPCSdk" },
    LuaSoundBridgeMgr = { "OnButtonClickSound" },
    LuaUrlLoadTexture = { "DoLoadTextureCompleteFunc" },
    MainViewMgr = { "UpdateAnchors", "LogoMovieOnFinish" },
    RoleRotateMgr = { "InstRotate", "GetDirection" },
    StoryViewMgr = { "DestoryUI" },
    UpLoadLogControl = { "OpenUpLoadLogView" },
}

for name, functions in pairs(absent) do
    _G[name] = _G[name] or {}
    for _, func in ipairs(functions) do
        _G[name][func] = _G[name][func] or function() end
    end
end
