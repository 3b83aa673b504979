/*
 * Builds a small world of models, clips and tables in memory for tests of the display object
 * service, and moves its time on by hand. Each model or clip is written as bytes under the address
 * that its resource entry gives, so the loader takes it as it would take a file. A test asks for
 * figures with Make or MakeNow and then calls the step methods, which run the loads, the service
 * and the engine's frame in a fixed order. The clock, the inited flag and the instantiation budget
 * belong to the whole process, so the destructor puts them back for the next test.
 */
#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/animation/AnimRecords.h"
#include "core/parallel/Waiting.h"
#include "core/service/QualityLevel.h"
#include "core/stream/Zlib.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Primitives.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "object/display/AttachFeature.h"
#include "object/display/Types.h"
#include "object/features/Types.h"
#include "object/motion/Types.h"
#include "object/node/Types.h"
#include "object/registry/DisplayObjectService.h"
#include "object/tables/Types.h"
#include "render/scenery/Types.h"
#include "resource/kinds/AnimationCsv.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/Stored.h"
#include "resource/kinds/Types.h"
#include "resource/registry/Loads.h"
#include "resource/template/TemplateWriter.h"

namespace object {

/// What the client knows before its services start.
struct KnownTypes {
    // As the first base of Figures this runs before the constructor of resource::Loads and before
    // the service member is made. In the body of the Figures constructor it would come too late
    // for both.
    KnownTypes() {
        resource::RegisterKindTypes();
        render::RegisterSceneryTypes();
        RegisterTableTypes();
        RegisterNodeTypes();
        RegisterMotionTypes();
        RegisterFeatureTypes();
        RegisterDisplayTypes();
    }
};

/// A small world with real models. Frames take an eighth of a second, and everything else is loaded from files.
///
/// Figures: display id 1 is the keeper and 2 the gull, who have the models 401 and 402, 3 a model without a file, and
/// 4 the keeper with a lantern in his hand. Things: 411 the lantern, 412 a spark. Animations: 1 "stand" and 2 "walk",
/// and 3 "ring", which only the keeper has, as the resources 421 to 423.
class Figures : KnownTypes, public resource::Loads {
protected:
    static constexpr int kKeeper = 1, kGull = 2, kGhost = 3, kLampman = 4;
    static constexpr int kLantern = 411, kSpark = 412;
    static constexpr int kStand = 1, kWalk = 2, kRing = 3;

    Figures() {
        // The lambda reads the member now, which already holds 100, since members are set up
        // before this body runs. It keeps a pointer to the fixture, so the destructor has to take
        // the clock away again.
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
        core::GameConfig::UpdateFrameClock();
        core::GameConfig::s_bEngineInited = true;
        objects->InitSingleton();
        FillTables();
        AddModel(401, "keeper");
        AddModel(402, "gull");
        // An entry without bytes in s_files is what makes kGhost: his row leads to 400 + 3, the
        // entry is found and the load fails.
        Add(403, nullptr, "", resource::ResType::eModel);
        AddModel(kLantern, "lantern");
        AddModel(kSpark, "spark", resource::ResType::eEffect);
        AddClip(421, kStand, "stand");
        AddClip(422, kWalk, "walk");
        AddClip(423, kRing, "ring");
        // Called before the count, so that a root node made on first use belongs to nodesBefore
        // and isn't taken for a leftover.
        engine::TemplateRoot();
        nodesBefore = engine::FindObjects<engine::Node>().size();
    }
    ~Figures() override {
        // The service has to end while the clock, the frames and the registries still work, so
        // this comes before they are taken down.
        objects->UnInitSingleton();
        objects = nullptr;
        engine::Frame::Clear();
        engine::Time::SetClock(nullptr);
        core::GameConfig::s_bEngineInited = false;
        // Tests raise this to 5 or 99. Left like that, it would spoil the next test that relies on
        // a budget of one.
        core::QualityLevel::InstantiationBudget = 1;
    }

    // ---- The files ----

    void AddModel(int id, const std::string& name, resource::ResType kind = resource::ResType::eModel) {
        // Positions that tests expect follow from this tree: the hull is one up and the one part
        // that is drawn, the arm is what clips move, and v_weapon_r at {1, 1, 0} is where things
        // are held.
        resource::TemplateWriter writer;
        const int root = writer.AddNode({.name = name});
        const int body = writer.AddNode({.name = "hull", .parent = root, .position = {0, 1, 0}});
        writer.AddNode({.name = "arm", .parent = root, .position = {1, 0, 0}});
        writer.AddNode({.name = "v_weapon_r", .parent = root, .position = {1, 1, 0}});
        const int material = writer.AddMaterial({.name = "wool", .shaderId = resource::FakeRegistries::kShader});
        writer.AddRenderer(body, {.primitive = engine::Primitive::Cube, .material = material});
        writer.AddAnimation(root, false, std::vector<core::AnimClipData>());
        // The entry has to be added before the bytes, because the next line asks it for the
        // address to store them under.
        Add(id, nullptr, "", kind)->m_ResExr = 1;
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = writer.Write();
    }
    void AddClip(int id, int animation, const std::string& name) {
        core::AnimClipData clip;
        clip.name = name;
        clip.frameRate = 30;
        clip.legacy = true;
        clip.wrapMode = animation == kRing ? engine::MotionWrap::Once : engine::MotionWrap::Loop;
        core::AnimCurveData curve;
        curve.path = "arm";
        curve.typeName = "Transform";
        curve.targetKind = core::AnimTargetKind::eTransform;
        curve.propertyName = "localPosition.y";
        // Both keys have the animation's number as their value, so the arm rests at height 1 for
        // stand, 2 for walk and 3 for ring while the clip plays.
        const auto height = static_cast<float>(animation);
        curve.keys = {{0, height}, {1, height}};
        clip.curves = {curve};
        core::QelmarStream stream;
        clip.Write(stream);
        // The shift binds tighter than the |, so the animation sits from bit 24 upwards and 1000
        // stays below it: walk gives 2 * 16777216 + 1000 = 33555432.
        Add(id, nullptr, "", resource::ResType::eAnim)->m_ResExr = animation << 24 | 1000;
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());
    }
    void FillTables() {
        const core::CsvLoadResult result = tables.GetHolder(static_cast<int>(core::CsvKind::eAnimation))
                                               ->LoadFromText(
                                                   "控制列,number,title,round\n,id,name,loop\n,int,string,bool\n,,,\n"
                                                   ",1,stand,1\n,2,walk,1\n,3,ring,0\n");
        EXPECT_EQ(result, core::CsvLoadResult::eNone);
        const auto rows = TableOf<DisplayConfigTable>();
        for (int id : {kKeeper, kGull, kGhost, kLampman}) {
            auto row = std::make_shared<ModelResInfo>();
            row->displayId = id;
            // The lampman shares the keeper's model and clips; 400 + 4 would be a resource that
            // was never added.
            row->modelResId = id == kLampman ? 401 : 400 + id;
            row->name = "figure " + std::to_string(id);
            row->SetBounds({-0.5f, 0, -0.5f}, {0.5f, 2, 0.5f});
            if (id == kLampman) row->attachIds[core::eBoneName::eWeapon_r] = {kLantern};
            rows->AddInfo(row);
        }
        const auto clips = TableOf<ObjectAnimResTable>();
        // The position in the list is the animation's number, so a 0 fills the unused first place.
        // The gull's list ends at 2, which is why he has no ring.
        clips->AddInfo({.modelResId = 401, .desc = "", .animResIds = {0, 421, 422, 423}});
        clips->AddInfo({.modelResId = 402, .desc = "", .animResIds = {0, 421, 422}});
    }

    // ---- Time ----

    void Step(float seconds = 0.125f) {
        // The clock goes first, so that the whole frame sees the new time, and the loads come
        // before the service, which can use at once what has arrived. An eighth is exact in
        // binary: eight steps make one second without rounding.
        now += seconds;
        core::GameConfig::UpdateFrameClock();
        Frame(seconds);
        const auto time = static_cast<float>(now);
        objects->SingletonUpdate(time, seconds);
        objects->UpdateForDestroy(time, seconds);
        objects->PrepareRender();
        engine::Frame::Run();
    }
    void Steps(int count) {
        while (count-- > 0) Step();
    }
    /// Frames that take no time, while workers are busy.
    template <class Condition>
    bool StepUntil(Condition holds) {
        // The condition is asked before each frame, so none runs if it already holds. The comma
        // expression runs a frame and yields false, which makes Until ask again. As the clock
        // stands still, delays counted in seconds don't run out here.
        return core::Until([&] { return holds() || (Step(0), false); });
    }

    // ---- Figures ----

    std::uint32_t Make(int displayId, const DisplayHandlers& handlers = {}, engine::Vector2 place = {}) {
        // The 7 and "user" come back to the handlers as their last two arguments. The second
        // number of the place is z, so {3, 4} means {3, 0, 4}. A display id without a row gives
        // handle 0.
        DisplayRequest request;
        request.m_nDisplayId = displayId;
        request.m_pos = place;
        return objects->CreateDisplayObject(request, 7, "user", handlers);
    }
    /// Loaded and seen.
    std::shared_ptr<DisplayObject> MakeNow(int displayId, engine::Vector2 place = {}) {
        const std::shared_ptr<DisplayObject> object = objects->GetDisplayObject(Make(displayId, {}, place));
        // Without an object the expectation fails before StepUntil could touch it, and the caller
        // gets null.
        EXPECT_TRUE(object && StepUntil([&] { return object->IsShowing(); })) << displayId;
        return object;
    }

    double now = 100;
    std::size_t nodesBefore = 0;
    resource::FakeRegistries registries;
    std::unique_ptr<DisplayObjectService> objects = std::make_unique<DisplayObjectService>();
};

}  // namespace object
