/*
 * Runs the declaring functions of all binding groups, one after the other in the order of a table.
 * The groups come from the client, engine, UI and other binding folders, and each adds its own
 * classes and functions.
 */
#include "bindings/script/RegisterBindings.h"

#include "bindings/client/ClientBindings.h"
#include "bindings/common/CommonBindings.h"
#include "bindings/engine/EngineBindings.h"
#include "bindings/manager/ManagerBindings.h"
#include "bindings/net/NetBindings.h"
#include "bindings/platform/PlatformBindings.h"
#include "bindings/script/ScriptBindings.h"
#include "bindings/tools/ToolBindings.h"
#include "bindings/ui/UIBindings.h"
#include "script/binder/Binder.h"

namespace bindings {

void RegisterBindings() {
    // One binder goes by reference through all groups, so they declare into the same object. It
    // ends with this function, so no group may keep a reference to it.
    script::Binder binder;
    // A new group needs its header above and an entry here, or this function doesn't call it. The
    // entries are plain function pointers, so each must take a script::Binder& and return nothing.
    void (*const all[])(script::Binder&) = {
        BindBuildConfig,     BindSplitPackage, BindStart,       BindSettings,    BindFiles,        BindLogs,
        BindLogCatch,        BindSocket,       BindProto,       BindHttp,        BindEngineBridge, BindPhone,
        BindPeltoSDK,        BindCallManager,  BindServices,    BindStringCache, BindArrayAccess,  BindLongUtil,
        BindBehaviourParams, BindResFacade,    BindShowFacade,  BindUIUtil,      BindPrefabBinder, BindComponents,
        BindGameObjects,     BindTransforms,   BindJoystick,    BindAtlases,     BindButtons,      BindEventListener,
        BindLabel,           BindPanel,        BindRects,       BindSprites,     BindTexture,      BindWidget,
        BindAnimations,      BindBars,         BindInputCamera, BindCapture,     BindChoices,      BindDragItem,
        BindEffects,         BindGrids,        BindFields,      BindLists,       BindScrollViews,  BindTrees,
        BindTweens,          BindCommonBridge, BindUrlTextures, BindCutScenes,   BindDisplay,      BindElements,
        BindInput,           BindMedia,        BindOriginScene, BindScene,       BindWorld,        BindTools};
    for (auto bind : all) bind(binder);
}

}  // namespace bindings
