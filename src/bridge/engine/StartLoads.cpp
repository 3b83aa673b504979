/*
 * Runs the loads of the start in two stages: BeginResInfo fetches the table of resources, and
 * BeginResources, which needs that table to know what exists, asks for the rest. Both put their
 * work into one preloader, which Update moves on each frame. The ids being waited for are also
 * kept in awaited_, where FindBroken looks for failures. Loads that mustn't hold up the start run
 * beside the preloader as tasks of their own. LoadTables and PrepareFonts are separate calls, the
 * latter for when the fonts are loaded.
 */
#include "bridge/engine/StartLoads.h"

#include "core/config/ConfigNames.h"
#include "core/config/GameConfig.h"
#include "core/language/LanguageLoader.h"
#include "core/language/LanguageManager.h"
#include "core/log/FrameworkLog.h"
#include "data/table/TableConfig.h"
#include "engine/text/Font.h"
#include "resource/items/ResMgr.h"
#include "resource/kinds/FontLoaders.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResPreloader.h"
#include "resource/update/ResUpdateManager.h"

namespace bridge {

using core::GameConfig;
using resource::ResourceManager;
using resource::ResUpdateManager;

namespace {

constexpr int kTables = 2;
// Two blocks of ids follow each other: 100 for fonts, then 100 for their configurations. The font
// at kFirstFont + 3 has its configuration at kFirstFont + 103.
constexpr int kFirstFont = static_cast<int>(core::DynamicResId::Font), kFontCount = 100;

/// What a loaded resource stands for; none where it isn't there.
engine::Value Look(int id) {
    // Takes an instance just to get at the content, and gives back both the instance and the
    // resource before it returns. Nothing here keeps the resource loaded for the caller, so
    // something else has to.
    const resource::ResourcePtr resource = ResourceManager::Instance->GetLoadedResource(id);
    if (!resource) return {};
    engine::Value content = resource->CreateInstance();
    resource->ReleaseInstance(content);
    ResourceManager::Instance->UnloadResource(resource);
    return content;
}

/// It stays loaded, so an update has to read it anew.
void ReloadWithUpdates(int id) {
    if (ResUpdateManager::Instance) ResUpdateManager::Instance->AddReloadResource(id);
}

/// The start doesn't wait for it. An update may bring it only later, and then ends once it is loaded.
class LoadBeside : public core::PreloadTask {
public:
    explicit LoadBeside(const StartLoad& load) : load_(load) {}
    void Start() override {
        // A resource that the table doesn't list isn't asked for at all. OnResInfoUpdated tries
        // again when the table has changed.
        if (ResourceManager::Instance->GetResInfo(load_.resource))
            resource_.Load({.id = load_.resource, .priority = load_.level});
    }
    void OnResInfoUpdated() override {
        if (!resource_.IsThere()) Start();
    }
    // Everything but a running load counts as done, so one that failed doesn't keep an update
    // waiting.
    bool IsDone() override { return resource_.GetState() != resource::ResourceRef::State::eOnItsWay; }

private:
    StartLoad load_;
    resource::ResourceRef resource_;
};

}  // namespace

StartLoads::StartLoads() : preloader_(std::make_shared<resource::ResPreloader>()) {}

bool StartLoads::Update() {
    preloader_->Progress();
    return preloader_->IsDone();
}

// Goes through the awaited ids in order and returns the first whose load has failed. Loads beside
// the start and the language loader aren't in awaited_, so their failures don't show here.
std::string StartLoads::FindBroken() const {
    for (int id : awaited_) {
        // No table lists the table itself before it is there.
        const bool isTable = id == resource::ResInfoResource::kId;
        const resource::ResMgr* manager = ResourceManager::Instance->GetManager(
            isTable ? resource::ResType::eResInfo : ResourceManager::Instance->GetResType(id));
        if (!manager) continue;
        const auto found = manager->GetLoadedResources().find(id);
        if (found != manager->GetLoadedResources().end() && found->second->TimeSinceFailure() > 0)
            return found->second->GetOrgName();
    }
    return "";
}

void StartLoads::BeginResInfo() {
    core::FrameworkLog::Log("Begin InitLoadResinfo");
    if (!ResourceManager::Instance) return;
    // Replaces the whole list: in this stage the table is the only thing that FindBroken has to
    // watch.
    awaited_ = {resource::ResInfoResource::kId};
    preloader_->BeginPackDescUpdate("LoadResInfo");
}

void StartLoads::BeginResources() {
    core::FrameworkLog::Log("Begin InitLoadResinfo");
    if (!ResourceManager::Instance) return;
    // The first stage is cleared from the preloader and from awaited_ together, so that both speak
    // of the same loads.
    preloader_->Reset();
    awaited_.clear();
    if (!GameConfig::s_bUseLuaScript && data::TableConfig::s_bLoadAllCsv) {
        Await("LoadCsv", kTables, 0);
        ReloadWithUpdates(kTables);
    }
    if (!s_skipLanguages) AddLanguage();
    for (const StartLoad& load : s_loads) {
        // Comes before the skip below, so a resource that is left to others now is still read anew
        // after an update.
        ReloadWithUpdates(load.resource);
        const bool isKnown = ResourceManager::Instance->GetResInfo(load.resource) != nullptr;
        // LoadEnvironment, marked skip, is passed over if the table lists 70. If not, it goes on
        // and becomes a load beside the start, which can pick it up once an update brings it. A
        // release load such as LoadSoundConfig is dropped in development runs, known or not.
        if ((load.skip && isKnown) || (load.isRelease && GameConfig::UseDevelop())) continue;
        if (!isKnown) core::FrameworkLog::Log(std::string("this game has nothing for ") + load.name);
        // An unknown resource is never awaited, whatever its row says, so that the start doesn't
        // hang on something the game hasn't got.
        if (load.isBeside || !isKnown) {
            // beside_ keeps the task, and with it the reference to its resource, for as long as
            // this object lives.
            beside_.push_back(std::make_shared<LoadBeside>(load));
            beside_.back()->Start();
            if (ResUpdateManager::Instance) ResUpdateManager::Instance->AddPreloadProcess(beside_.back());
        } else {
            Await(load.name, load.resource, load.level);
        }
    }
}

// The one way to add an awaited resource. Adding it to the preloader alone would hide its failure
// from FindBroken.
void StartLoads::Await(const std::string& name, int resource, int level) {
    preloader_->AddResource(resource, level, false, {}, name);
    awaited_.push_back(resource);
}

void StartLoads::AddLanguage() {
    const core::LanguageManager* languages = core::LanguageManager::Instance;
    // With a language chosen, its loader does the work and no font ids are asked for. Without one,
    // the numbered fonts and their configurations are loaded, except in development runs, where
    // nothing is added.
    if (languages && !languages->GetCurrentLanguage().empty()) {
        auto loader = std::make_shared<core::LanguageLoader>();
        preloader_->AddTask(loader);
        if (ResUpdateManager::Instance) ResUpdateManager::Instance->AddPreloadProcess(loader);
    } else if (!GameConfig::UseDevelop()) {
        AddFonts("LoadFont", kFirstFont);
        AddFonts("LoadFontConfig", kFirstFont + kFontCount);
    }
}

void StartLoads::AddFonts(const std::string& name, int firstId) {
    // Stops at the first id that the table doesn't list, so the ids must have no gaps: with the
    // first, second and fourth known, only two are loaded.
    for (int id = firstId; id < firstId + kFontCount && ResourceManager::Instance->GetResInfo(id); ++id)
        Await(name, id, 0);
}

void StartLoads::LoadTables(engine::Delegate<void(int result)> onResult) {
    // Here onResult runs before the call returns. Otherwise it comes when the load has ended.
    if (!ResourceManager::Instance || !ResourceManager::Instance->GetResInfo(kTables)) return onResult(1);
    ReloadWithUpdates(kTables);
    // The callback reads tables_ through this, so the object has to be alive when the load ends.
    // tables_ then keeps the pack loaded.
    tables_.Load({.id = kTables, .priority = 1},
                 [this, onResult = std::move(onResult)] { onResult(tables_.IsThere() ? 1 : 0); });
}

void StartLoads::PrepareFonts() {
    if (!ResourceManager::Instance || s_skipLanguages || GameConfig::UseDevelop()) return;
    for (int id = kFirstFont; id < kFirstFont + kFontCount; ++id) {
        auto* font = dynamic_cast<engine::Font*>(Look(id).AsObject().Peek());
        const engine::Value requests = Look(id + kFontCount);
        // The first font that is missing or has no list of requests ends the whole search, not
        // just its own turn. This fits AddFonts, which loads the ids without gaps.
        if (!font || !requests.IsList()) return;
        // Entries of another kind than FontCharRequest are passed over.
        for (const engine::Value& request : requests.AsList())
            if (auto characters = std::dynamic_pointer_cast<resource::FontCharRequest>(request.AsRecord()))
                characters->Request(*font);
    }
}

}  // namespace bridge
