/*
 * Gives tests a map made in memory, with fake bundles and a camera in front of one of its two
 * places. A test fills the lists in file, mostly through AddNear, then calls Open, which builds
 * the block tree from them, and then lets frames pass until something holds. Things added after
 * Open are in no leaf of the tree. At the end the map is closed and the nodes are counted, so a
 * node left behind fails the test that made it.
 */
#pragma once

#include <optional>

#include "data/types/LightMaskRegistry.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Picture.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "object/registry/Figures.h"
#include "render/camera/ViewTests.h"
#include "resource/template/Types.h"
#include "scene/package/FilledMaps.h"
#include "scene/things/MapThings.h"
#include "scene/things/Types.h"

namespace scene {

class BundleLoader : public resource::FakeLoader {
public:
    engine::AssetBundle* assetBundle() override { return engine::AssetBundle::LoadFromMemory(TakeBytes()); }
};

struct KnownThings {
    // As the first base this runs before the other base and the members are made, so the types are
    // known by then.
    KnownThings() {
        resource::RegisterTemplateTypes();
        RegisterThingTypes();
    }
};

/// An open map with two places, far from each other. A camera stands before one of them.
class OnAMap : KnownThings, public object::Figures {
protected:
    static constexpr int kMoss = 450, kBakedLight = 451, kNothing = 499;
    static constexpr float kThere = 1000;  ///< the second place, along x

    OnAMap() {
        for (int id : {kMoss, kBakedLight}) AddTexture(id);
        camera = engine::Create<engine::Node>("camera")->AddComponent<engine::Camera>();
        // Things stand about 20 units before the camera, so 50 reaches one place and is far too
        // short for the other.
        camera->farClipPlane = 50;
        LookAt(0);
        // The camera's node is still there when the destructor counts.
        ++nodesBefore;
    }
    ~OnAMap() override {
        // The fake loaders are a member and outlive this body, so they are still in place while
        // the steps run.
        things.reset();
        for (int i = 0; i < 4; ++i) Step(50);  // resources that nobody needs go too
        EXPECT_EQ(engine::FindObjects<engine::Node>().size(), nodesBefore) << "something of the map is left";
        // The frustum is shared by all tests and must not keep this camera.
        render::MainCameraFrustum::Rebind({});
    }

    void AddTexture(int id) {
        engine::BundleWriter bundle;
        bundle.Add("picture", "texture",
                   engine::Picture::EncodePng(1, 1, std::vector{engine::Color32(0, 255, 0, 255)}));
        resource::s_files[Add(id, nullptr, "", resource::ResType::eTex)->GetFullUrl()] = bundle.Bytes();
    }
    void LookAt(float x) {
        camera->GetTransform().SetPosition({x, 0, -20});
        render::MainCameraFrustum::Rebind(camera);
    }

    /// The index of a new thing in its list. Even ones stand here, uneven ones there.
    int AddNear(int resource, const EntityExtendRecord& record = {}) {
        const int index = static_cast<int>(file.entities->objects.size());
        file.entities->objects.push_back(MakeThing(resource, index % 2 == 0 ? 0 : kThere));
        // Things and records belong together by index, so both lists have to grow by one.
        file.staticInfo->near.push_back(record);
        return index;
    }
    DisplayInfoPtr MakeThing(int resource, float x) {
        DisplayInfoPtr thing = Thing("thing", x);
        thing->m_uResID = resource;
        return thing;
    }
    void Open() {
        BlockTreeNode& root = file.tree->root;
        // Written anew, so that opening twice doesn't add the indices twice. The box spans -10 to
        // 1010 and holds both leaves, -5 to 5 and 995 to 1005.
        root = {.isLeaf = false, .children = {2, BlockTreeNode()}, .center = {500, 0, 0}, .halfSize = {510, 5, 5}};
        root.children[0].halfSize = root.children[1].halfSize = {5, 5, 5};
        root.children[1].center.x = kThere;
        for (std::size_t i = 0; i < file.entities->objects.size(); ++i)
            root.children[i % 2].entityIndices.push_back(static_cast<std::uint16_t>(i));
        things.emplace(std::make_shared<MapInfo>(map), file);
    }
    void Frame() {
        things->Tick();
        Step();
    }
    /// False when it takes too long.
    template <class Condition>
    bool FramesUntil(Condition holds) {
        return StepUntil([&] {
            things->Tick();
            return holds();
        });
    }
    bool OpenAndWait() {
        Open();
        return FramesUntil([&] { return things->IsReady(); });
    }
    engine::Node* NodeOf(int near) {
        // An element can be there before its node, so null means out of view, left out, failed or
        // still loading.
        const auto& element = things->GetNear(near).GetElement();
        return element ? element->GetNode() : nullptr;
    }

    MapInfo map = SmallMap();
    // Made from map, which therefore has to be declared before it.
    SceneDataFile3D file{map};
    engine::Handle<engine::Camera> camera;
    std::optional<MapThings> things;

private:
    resource::FakeLoaders<BundleLoader> bundles_;
};

}  // namespace scene
