/*
 * Readies the client's modules and then puts its root node in place. PrepareClient registers the
 * types of the modules, lets five services begin to serve and connects the alert hooks; only after
 * that does StartClient create the node with the Game component. From there Game takes over: it
 * waits for the SDK and adds GameImpl, which runs the rest of the start. The order matters, since
 * Game can wake as soon as it is added and should find types, services and hooks ready.
 */
#include "startup/first/StartClient.h"

#include "bridge/display/Types.h"
#include "bridge/input/Types.h"
#include "bridge/origin/Types.h"
#include "client/events/LogCatch.h"
#include "client/events/Types.h"
#include "client/files/Types.h"
#include "client/global/Types.h"
#include "client/log/CLog.h"
#include "core/web/Types.h"
#include "cutscene/play/Types.h"
#include "element/manager/Types.h"
#include "engine/scene/Node.h"
#include "media/bank/Types.h"
#include "media/movie/Types.h"
#include "media/sound/Types.h"
#include "media/voice/Types.h"
#include "media/voice/VoiceManager.h"
#include "net/link/NetSocketManager.h"
#include "net/wire/ProtocolDefinitionCache.h"
#include "object/display/Types.h"
#include "object/features/Types.h"
#include "object/flat/Types.h"
#include "object/floating/Types.h"
#include "object/media/Types.h"
#include "object/merge/Types.h"
#include "object/motion/Types.h"
#include "object/node/Types.h"
#include "object/outfit/Types.h"
#include "object/photostage/Types.h"
#include "object/quads/Types.h"
#include "object/tables/Types.h"
#include "platform/phone/PhoneHelper.h"
#include "platform/phone/Types.h"
#include "platform/publisher/Types.h"
#include "render/billboards/Types.h"
#include "render/camera/Types.h"
#include "render/depth/Types.h"
#include "render/effect/Types.h"
#include "render/effectparts/Types.h"
#include "render/graph/Types.h"
#include "render/lod/Types.h"
#include "render/option/Types.h"
#include "render/picking/Types.h"
#include "render/posteffect/Types.h"
#include "render/ribbons/Types.h"
#include "render/scenery/Types.h"
#include "resource/components/Types.h"
#include "resource/fetch/Types.h"
#include "resource/items/Types.h"
#include "resource/kinds/Types.h"
#include "resource/packs/UnpackChannel.h"
#include "resource/questions/Types.h"
#include "resource/registry/Types.h"
#include "resource/template/Types.h"
#include "resource/update/Types.h"
#include "scene/components/Types.h"
#include "scene/environment/Types.h"
#include "scene/flat/Types.h"
#include "scene/package/Types.h"
#include "scene/tables/Types.h"
#include "scene/things/Types.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/Types.h"
#include "script/state/LuaCodeUnpacker.h"
#include "script/state/LuaFileUtils.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/Game.h"
#include "startup/first/Types.h"
#include "ui/bars/Types.h"
#include "ui/base/Types.h"
#include "ui/binding/Types.h"
#include "ui/capture/Types.h"
#include "ui/chat/Types.h"
#include "ui/controls/Types.h"
#include "ui/effects/Types.h"
#include "ui/event/Types.h"
#include "ui/field/Types.h"
#include "ui/font/Types.h"
#include "ui/input/Types.h"
#include "ui/joystick/Types.h"
#include "ui/label/Types.h"
#include "ui/layout/Types.h"
#include "ui/lists/Types.h"
#include "ui/panel/Types.h"
#include "ui/scripting/Types.h"
#include "ui/scroll/Types.h"
#include "ui/show/Types.h"
#include "ui/sprite/Types.h"
#include "ui/style/Types.h"
#include "ui/templates/Types.h"
#include "ui/triggers/Types.h"
#include "ui/tween/Types.h"
#include "ui/widget/Types.h"

namespace startup {
namespace {

/// What earlier floors want the player to be told or asked.
void ServeAlerts() {
    using script::CsCallLuaMgr;
    // These modules hold a hook and do not call the scripts or the alert themselves, so they need
    // not know what lies above them. The first two hooks lead into the scripts, the other two to
    // FirstAlert, whose screen is built in C++. Being plain assignments, they replace whatever was
    // set before.
    client::LogCatch::OpenUpLoadLogView = CsCallLuaMgr::OpenUpLoadLogView;
    resource::UnpackChannel::OnFailure = &CsCallLuaMgr::LuaGlobalAlertMessage;
    script::LuaCodeUnpacker::ShowAlert = &FirstAlert::Show;
    // An adapter, because the orders differ: the cache gives the title before the message, while
    // Show takes the message first, then two callbacks, then the title and the button texts. The
    // unpacker's hook above takes Show as it is.
    net::ProtocolDefinitionCache::ShowAlert = [](const std::string& title, const std::string& message,
                                                 const std::string& confirm, const std::string& cancel) {
        // Serves both buttons. The cache offers no callback, so the player's answer goes nowhere,
        // and Show still gets something it can call.
        const AlertCallback onlyClose = [] {};
        FirstAlert::Show(message, onlyClose, onlyClose, title, confirm, cancel);
    };
}

}  // namespace

// Can also be called by itself, as it puts no node into the scene. Its three stages build on each
// other: types, then services, then hooks.
void PrepareClient() {
    // The calls are written out instead of being left to static initialisers, whose order across
    // source files C++ does not fix. So the types are registered in exactly this sequence and are
    // complete before the first service starts. A new group of types needs its header above and
    // its own call here.
    core::RegisterWebTypes();
    client::RegisterGlobalTypes();
    client::RegisterEventTypes();
    client::RegisterFileTypes();
    script::RegisterCallsTypes();
    platform::RegisterPhoneTypes();
    platform::RegisterPublisherTypes();
    resource::RegisterItemTypes();
    resource::RegisterQuestionTypes();
    resource::RegisterComponentTypes();
    resource::RegisterFetchTypes();
    resource::RegisterKindTypes();
    resource::RegisterRegistryTypes();
    resource::RegisterTemplateTypes();
    resource::RegisterUpdateTypes();
    render::RegisterCameraTypes();
    render::RegisterBillboardTypes();
    render::RegisterGraphTypes();
    render::RegisterOptionTypes();
    render::RegisterPickingTypes();
    render::RegisterSceneryTypes();
    render::RegisterPostEffectTypes();
    render::RegisterDepthTypes();
    render::RegisterEffectTypes();
    render::RegisterLodTypes();
    render::RegisterRibbonTypes();
    render::RegisterEffectPartTypes();
    media::RegisterBankTypes();
    media::RegisterSoundTypes();
    media::RegisterVoiceTypes();
    media::RegisterMovieTypes();
    // The one object group that comes before the interface types; the others follow after them.
    object::RegisterMediaTypes();
    ui::RegisterBaseTypes();
    ui::RegisterPanelTypes();
    ui::RegisterWidgetTypes();
    ui::RegisterEventTypes();
    ui::RegisterInputTypes();
    ui::RegisterSpriteTypes();
    ui::RegisterTweenTypes();
    ui::RegisterFontTypes();
    ui::RegisterLabelTypes();
    ui::RegisterStyleTypes();
    ui::RegisterFieldTypes();
    ui::RegisterBarTypes();
    ui::RegisterScrollTypes();
    ui::RegisterLayoutTypes();
    ui::RegisterListTypes();
    ui::RegisterControlTypes();
    ui::RegisterTriggerTypes();
    ui::RegisterEffectTypes();
    ui::RegisterChatTypes();
    ui::RegisterCaptureTypes();
    ui::RegisterBindingTypes();
    ui::RegisterTemplateTypes();
    ui::RegisterShowTypes();
    ui::RegisterJoystickTypes();
    ui::RegisterScriptingTypes();
    object::RegisterTableTypes();
    object::RegisterNodeTypes();
    object::RegisterMotionTypes();
    object::RegisterFeatureTypes();
    object::RegisterDisplayTypes();
    object::RegisterOutfitTypes();
    object::RegisterMergeTypes();
    object::RegisterQuadTypes();
    object::RegisterFloatingTypes();
    object::RegisterFlatTypes();
    object::RegisterPhotoStageTypes();
    scene::RegisterPackageTypes();
    scene::RegisterTableTypes();
    scene::RegisterThingTypes();
    scene::RegisterFlatMapTypes();
    scene::RegisterComponentTypes();
    scene::RegisterEnvironmentTypes();
    element::RegisterElementTypes();
    cutscene::RegisterCutSceneTypes();
    bridge::RegisterDisplayTypes();
    bridge::RegisterInputTypes();
    bridge::RegisterOriginTypes();
    // The group of this namespace itself, registered after those of the modules it builds on and
    // before StartClient adds Game.
    RegisterFirstTypes();

    // The log comes first, so the four services after it start with logging already served.
    client::CLog::Serve();
    script::LuaFileUtils::Serve();
    platform::PhoneHelper::Serve();
    net::NetSocketManager::Serve();
    media::VoiceManager::Serve();
    // Done before there is a Game component, so a failure early in the start already finds its
    // hook set.
    ServeAlerts();
}

void StartClient() {
    PrepareClient();
    engine::Node* root = engine::Create<engine::Node>("Game");
    // Set before the component is added: the node is not switched off, so Game::Awake can run
    // inside AddComponent and should find the node complete.
    root->tag = "Game";
    root->AddComponent<Game>();
}

}  // namespace startup
