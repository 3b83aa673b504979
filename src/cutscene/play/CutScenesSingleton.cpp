/*
 * Picks which cut-scene plays, keeps the files of its chain in cache_ and leads from one to the
 * next. ActiveCutScenes resolves the whole chain and hands its first member to Play;
 * SingletonUpdate then starts and advances it, and End tells the handler, clears and either plays
 * next_ or leaves the view. isUpdating_ puts a Stop off until the update is done, and isStopping_
 * refuses calls that would change the chain from within a handler. preloads_ counts what was
 * loaded ahead, which LetGo must not drop.
 */
#include "cutscene/play/CutScenesSingleton.h"

#include <algorithm>
#include <set>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "object/tables/ObjectTables.h"
#include "resource/items/ResourceManager.h"
#include "ui/templates/UIResManager.h"
#include "ui/widget/UIRoot.h"

namespace cutscene {

using core::FrameworkLog;

ENGINE_DEFINE(CutScenesSingleton, core::Singleton, "Tessark.CutScenes.CutScenesSingleton") {}

CutScenesSingleton::CutScenesSingleton()
    : Service(true, core::SingletonUpdateType::eCutScenesSingleton, core::eCutScenesSingleton) {}
CutScenesSingleton::~CutScenesSingleton() = default;

void CutScenesSingleton::UnInitSingleton() {
    current_ = nullptr;
    next_ = {};
    cache_.clear();
    view_.Leave();
}

// ---- Which there are ----

int CutScenesSingleton::FindId(const std::string& name) {
    const auto table = object::TableOf<object::CutSceneCSV>();
    if (!table) engine::Log::Error("CutScenesSingleton() there is no table of cut-scenes");
    return table && !name.empty() ? table->GetResIdByName(name) : 0;
}

CutScenesSingleton::CutScenePtr CutScenesSingleton::Find(const std::string& name, int id) {
    CutScenePtr& place = cache_[id];
    if (place && place->ResState() != CutSceneResState::eSomeLost) return place;  // what was lost may have come since
    const CutScenePtr made = place = std::make_shared<CutScenes>(name, id, view_);
    made->Open();
    return made;
}

CutScenesSingleton::Member CutScenesSingleton::After(const PlayRequestPtr& request) {
    if (!request || (request->NextCutName.empty() && !request->Next)) return {};
    return {FindId(request->NextCutName), request->NextCutName, request->Next};
}

// Follows the requests from the given member on. With a and b each naming the other as Next, it
// yields a, b and stops as a comes again. A member without a request ends the chain, since nothing
// can follow it.
std::vector<CutScenesSingleton::Member> CutScenesSingleton::ChainFrom(Member member) {
    std::vector<Member> chain;
    // One without a name can't be had, like one with an unknown name.
    for (; member.request || !member.name.empty(); member = After(chain.back().request)) {
        // A request may follow itself.
        if (std::ranges::find(chain, member.request, &Member::request) != chain.end() && member.request) break;
        chain.push_back(member);
    }
    return chain;
}

CutSceneResState CutScenesSingleton::ResState() const {
    if (!current_) return CutSceneResState::eInit;
    CutSceneResState worst = current_->ResState();
    for (const Member& member : ChainFrom(next_)) {
        const auto found = cache_.find(member.id);
        // The largest value wins, so this rests on the order of CutSceneResState. A follower that
        // isn't in the cache, as with id 0, counts as lost.
        worst = std::max(worst, found == cache_.end() ? CutSceneResState::eSomeLost : found->second->ResState());
    }
    return worst;
}

// ---- Playing ----

bool CutScenesSingleton::MayChange(const char* who) const {
    if (isStopping_)
        engine::Log::Error("CutScenesSingleton." + std::string(who) + " can't be called by a stopped handler");
    else if (!current_)
        engine::Log::Error("CutScenesSingleton." + std::string(who) + " no cut-scene plays");
    return current_ && !isStopping_;
}

// True means that the request was taken, not that anything plays: where a file is missing, a
// handler that is found below is called before the return.
bool CutScenesSingleton::ActiveCutScenes(const std::string& name, PlayRequestPtr request) {
    if (current_) {
        FrameworkLog::Warning("CutScenesSingleton.ActiveCutScenes " + current_->CutSceneName() + " still plays");
        return false;
    }
    if (isStopping_) {
        engine::Log::Error("CutScenesSingleton.ActiveCutScenes can't be called by a stopped handler");
        return false;
    }
    if (!request) request = std::make_shared<CutScenePlayRequest>();
    resource::ResourceManager* files = resource::ResourceManager::Instance;
    const std::vector<Member> chain = ChainFrom({FindId(name), name, request});
    const auto isMissing = [&](const Member& member) {
        return member.id == 0 || !files || !files->HasResource(member.id);
    };
    const auto missing = std::ranges::find_if(chain, isMissing);
    if (missing == chain.end()) {
        Play(chain.front());
        return true;
    }
    engine::Log::Error(missing->id == 0 ? "CutSceneSington.ActiveCutScenes resID = 0 , cutName = " + missing->name
                                        : missing->name + " is missing, so the cut-scenes can't be played");
    // Goes from the end back to the missing member and tells the first with a handler. In a chain
    // A, B, C without B, C is asked first and then B; the name told is the one asked for.
    for (auto member = chain.end(); member != missing;)
        if (const PlayRequestPtr& last = (--member)->request; last && last->OnStopped) {
            isStopping_ = true;
            engine::Guard("the end of a cut-scene", [&] { last->OnStopped(name, last->TriggerId, last->StopArg); });
            isStopping_ = false;
            break;
        }
    return true;
}

void CutScenesSingleton::Play(const Member& member) {
    request_ = member.request ? member.request : std::make_shared<CutScenePlayRequest>();
    next_ = After(request_);
    current_ = Find(member.name, member.id);
    LoadNext();
    // TryStart waits without limit for a UIRoot where the data needs one, so one is asked for
    // here.
    if (ui::UIRoot::list().empty() && ui::UIResManager::Instance)
        ui::UIResManager::Instance->CreateUIByName(
            "uiroot", {.callback = [](const engine::Value&, int, const engine::Value&) {}});
    PreviewActive(true);
    current_->Init(request_);  // who watches its loads may stop it
}

void CutScenesSingleton::LoadNext() {
    // The followers are loaded now, since ResState covers them too and the first one starts only
    // when it gives eAllExist.
    for (const Member& member : ChainFrom(next_))
        if (member.id != 0) Find(member.name, member.id);
    view_.SetKeepsCamera(bHaveSucceedingCut());
}

// The repeated update takes the last time and a step of 0, so the clock doesn't count this frame
// twice.
void CutScenesSingleton::PrepareRender() {
    // The next one of a chain begins in the frame in which the last one has ended.
    if (isCutting_) SingletonUpdate(time_, 0);
    view_.ShakeCamera();
}

// Control may pass to handlers in here, so ending waits until the guarded part is over. The
// chain's state matters only before the start; a start goes straight on to the first Update in the
// same frame.
void CutScenesSingleton::SingletonUpdate(float time, float deltaTime) {
    time_ = time;
    if (!current_) return;
    const CutScenePtr playing = current_;
    isUpdating_ = true;
    bool isLost = false, isOver = false;
    engine::Guard("the cut-scene", [&] {
        if (!playing->IsActive()) {
            const CutSceneResState state = ResState();
            isLost = state == CutSceneResState::eSomeLost;
            if (state != CutSceneResState::eAllExist || !playing->TryStart(time)) return;
            isCutting_ = false;
        }
        isOver = !wantsStop_ && !playing->Update(deltaTime);
    });
    isUpdating_ = false;
    if (const auto breakChain = std::exchange(wantsStop_, std::nullopt))
        End(*breakChain, false);
    else if (isLost || isOver)
        End(isLost, isLost);
}

void CutScenesSingleton::Stop(bool breakChain) {
    if (isStopping_) return engine::Log::Error("CutScenesSingleton.Stop, can't be called by a stopped handler");
    // Wishes add up: Stop(true) and then Stop(false) in one update still break the chain.
    if (isUpdating_)
        wantsStop_ = breakChain || wantsStop_.value_or(false);
    else
        End(breakChain, false);
}

// Order matters. The handler hears while current_ is still set; the ended and next members are
// copied because Play overwrites request_ and next_; current_ is null before Clear, so items that
// go find no cut-scene playing.
void CutScenesSingleton::End(bool breakChain, bool isLost) {
    if (!current_) return;
    const bool goesOn = !breakChain && next_.id != 0;
    isStopping_ = true;
    TellStopped(goesOn, isLost);
    const Member ended{current_->ID(), current_->CutSceneName(), request_}, next = next_;
    view_.SetKeepsCamera(goesOn);
    std::exchange(current_, nullptr)->Clear();
    isStopping_ = false;
    // Before Play, so one that follows itself is opened anew unless something keeps it in the
    // cache.
    LetGo(ended);
    isCutting_ = goesOn;
    if (goesOn) {
        view_.LookAway();
        Play(next);
    } else {
        for (const Member& member : ChainFrom(next)) LetGo(member);
        next_ = {};
        request_ = nullptr;
        view_.Leave();
    }
    PreviewPause(false);
    PreviewActive(IsInCutSceneMode());
    if (preview_) preview_->RefreshCameraPreview();
}

void CutScenesSingleton::TellStopped(bool goesOn, bool isLost) {
    // Whoever waits for the start of a chain hears of it, whichever of its cut-scenes is the first to play.
    if (goesOn && !current_->IsActive() && next_.request && !next_.request->OnStarted) {
        next_.request->OnStarted = request_->OnStarted;
        next_.request->StartArg = request_->StartArg;
    }
    // Its own handler is told, unless the chain is lost or breaks off here without one; then the
    // last follower with a handler is. If A plays without one and B and C have one, Stop(true)
    // tells C.
    PlayRequestPtr told = request_;
    if (isLost || (!goesOn && !told->OnStopped))
        for (const Member& member : ChainFrom(next_))
            if (member.request && member.request->OnStopped) told = member.request;
    engine::Guard("the end of a cut-scene",
                  [&] { told->OnStopped(current_->CutSceneName(), told->TriggerId, told->StopArg); });
}

// Drops the cache's share alone; whoever still holds the pointer keeps the object. One with
// AutoDelete off or a count in preloads_ stays.
void CutScenesSingleton::LetGo(const Member& member) {
    if ((!member.request || member.request->AutoDelete) && !preloads_.contains(member.id)) cache_.erase(member.id);
}

void CutScenesSingleton::Pause() {
    if (!current_) return FrameworkLog::Warning("CutScenesSingleton.Pause , no cut-scene plays");
    current_->Pause();
    PreviewPause(true);
}
void CutScenesSingleton::Resume() {
    if (!current_) return FrameworkLog::Warning("CutScenesSingleton.Resume , no cut-scene plays");
    current_->Resume();
    PreviewPause(false);
}

void CutScenesSingleton::SetSucceedingCut(const std::string& name, PlayRequestPtr request) {
    if (!MayChange("SetSucceedingCut")) return;
    const int id = name.empty() ? 0 : FindId(name);
    if (id == 0 && !name.empty()) engine::Log::Error("CutSceneSington.SetSucceedingCut resID = 0 , cutName = " + name);
    // An empty or unknown name leaves nothing to follow. If B, C becomes C, D, then D is loaded, C
    // stays and B is let go; the one that plays is spared even if the old chain came back to it.
    const Member before = std::exchange(next_, id == 0 ? Member() : Member{id, name, std::move(request)});
    LoadNext();
    const std::vector<Member> later = ChainFrom(next_);
    for (const Member& member : ChainFrom(before))
        if (member.id != current_->ID() && std::ranges::find(later, member.id, &Member::id) == later.end())
            LetGo(member);
}

void CutScenesSingleton::JumpToCut(const std::string& name, PlayRequestPtr request) {
    // Tested here too, since a refusal within SetSucceedingCut wouldn't keep Stop from ending the
    // cut-scene.
    if (!MayChange("JumpToCut")) return;
    SetSucceedingCut(name, std::move(request));
    Stop(false);
}

// ---- Loading ahead ----

void CutScenesSingleton::LoadCutSceneResource(const std::string& name, int argument,
                                              const CutSceneResLoadedHandler& callback) {
    const int id = FindId(name);
    if (id == 0)
        return FrameworkLog::Warning("CutScenesSingleton.LoadCutSceneResource CutSceneInfo.csv has no " + name);
    // Counted first, since the callback may come at once, and an end within it mustn't drop the
    // file.
    ++preloads_[id];
    Find(name, id)->WhenAllLoaded([=] { callback(name, argument); });
}

void CutScenesSingleton::LoadCutSceneListResource(const std::vector<std::string>& names, int argument,
                                                  const CutSceneResLoadedHandler& callback) {
    if (names.empty()) return FrameworkLog::Warning("CutSceneSingleton.LoadCutSceneListResource List is empty");
    std::map<int, std::string> wanted;
    std::int64_t size = 0;
    for (const std::string& name : names) {
        const int id = FindId(name);
        if (id == 0) continue;
        if (!wanted.emplace(id, name).second) {
            FrameworkLog::Log("CutScenesSingleton.LoadCutSceneListResource names it twice: cutName = " + name);
            continue;
        }
        constexpr std::int64_t kMost = 15360 * 1024;
        if (resource::ResourceManager* files = resource::ResourceManager::Instance) size += files->GetResSize(id);
        if (size > kMost)
            FrameworkLog::Warning(name + " makes the list larger than it should be (15MB). " +
                                  std::to_string(size / 1024));
    }
    // Holds the full count before the first load, as some callbacks come at once: of 3 names with
    // 2 ready it stands at 1 until the third. One that is lost keeps it above 0, so the callback
    // doesn't come.
    const auto missing = std::make_shared<std::size_t>(wanted.size());
    for (const auto& [id, name] : wanted)
        LoadCutSceneResource(name, argument, [=](const std::string&, int) {
            if (--*missing == 0) callback("", argument);
        });
}

void CutScenesSingleton::DestoryCutSceneResource(const std::string& name) {
    const int id = FindId(name);
    const auto loads = preloads_.find(id);
    const bool wasLoadedAhead = loads != preloads_.end();
    // After two loads the first release lowers the count to 1 and stops here; the second erases it
    // and goes on.
    if (wasLoadedAhead && --loads->second > 0) return;
    if (wasLoadedAhead) preloads_.erase(loads);
    const std::vector<Member> later = ChainFrom(next_);
    if (std::ranges::find(later, id, &Member::id) != later.end()) return;  // it is about to play
    const auto found = cache_.find(id);
    const bool plays = found != cache_.end() && found->second == current_;
    // What plays without a load ahead isn't ended by this, but what its request has kept in the
    // cache can be released.
    if (found == cache_.end() || (plays && !wasLoadedAhead))
        return FrameworkLog::Log("nobody has loaded the cut-scene " + name + " ahead");
    // During an update Stop is put off; current_ then still holds the object that leaves the
    // cache.
    if (plays) Stop(true);
    cache_.erase(id);
}

void CutScenesSingleton::DestoryCutSceneListResource(const std::vector<std::string>& names) {
    if (names.empty()) FrameworkLog::Warning("CutSceneSingleton.DestoryCutSceneListResource List is empty");
    for (const std::string& name : names) DestoryCutSceneResource(name);
}

}  // namespace cutscene
