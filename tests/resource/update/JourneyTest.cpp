/*
 * Follows one model through its life on a device: loaded from a pack, updated in part, repaired,
 * shown again and cleaned up. The constructor writes a package of version 1 and puts the update to
 * version 2 on a local server; both come from Rows(), so tables, packs and expectations agree. The
 * crate names the wood and the wood names the paint, and the paint's width tells which version
 * Show() really got. The package has to be complete before the device starts.
 */
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Primitives.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/Stored.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/kinds/Types.h"
#include "resource/template/TemplateResource.h"
#include "resource/template/TemplateWriter.h"
#include "resource/template/Types.h"
#include "resource/update/Game.h"

namespace resource {
namespace {

/// A crate with a painted material, all of it in a pack. An update brings another paint, which is larger.
class JourneyTest : public testing::Test {
protected:
    static constexpr int kPaint = 40'000'001, kWood = 60'000'001, kCrate = 20'000'001;

    JourneyTest() {
        std::filesystem::remove_all("data");
        std::filesystem::remove_all("package");
        RegisterKindTypes();
        RegisterTemplateTypes();
        // Templates are the kind under test, so models are registered as the real
        // TemplateResource.
        RegisterKind<TemplateResource>({.kind = ResType::eModel});
        core::GameConfig::SetUseDevelop(false);
        ResKindUtil::Init();

        engine::File::Write("package/bytes/resinfo.bytes", Tables(1));
        PackWriter pack("package/art.zip", PACK_HEAD);
        PackDescription description{.packs = {{"art", {}}}, .missing = {}, .hasExtensionPack = false};
        for (const Row& row : Rows(1)) {
            // Row 1 is the table itself. It lies beside the pack as a file of its own and has no
            // content in Rows().
            if (row.id == 1) continue;
            description.packs[0].resources.push_back(row.id);
            pack.Add("art/" + row.name, 1, ResKindUtil::GetKindByName(row.kind, true), ToBytes(row.content));
        }
        pack.Finish();
        engine::File::Write("package/pack_desc.kq", description.Write());

        PackWriter news("made.zip", VERSION_DIFF_TAG);
        // Row 1 of Rows(2) is the paint, the only resource with a new version; wood and crate stay
        // at 1 and must still be found in the package's pack. The new tables travel in the same
        // pack, since they are what names version 2 of the paint.
        news.Add("art/paint", 2, ResType::eTex, ToBytes(Rows(2)[1].content), kPaint);
        news.Add("bytes/resinfo", 2, ResType::eResInfo, Tables(2), 1);
        news.Finish();
        const core::Bytes bytes = engine::File::ReadBytes("made.zip");
        const VersionItem item{1, 2, std::ssize(bytes), {{core::Md5Util::GetBytesMd5(bytes), std::ssize(bytes)}}};
        server.Put("diff_a_1to2_0.zip", bytes);
        // The list carries the number that the server announces, 3 by default in Player, while its
        // one line leads from 1 to 2. That is why the check answers with 2.
        server.Put("version_list_a_3.txt", ToBytes(item.Write()));

        // Player needs the port of the server, and Start() needs the package, so both come last.
        player.emplace(server.Port());
        player->device.Start();
    }

    static std::vector<Row> Rows(int version) {
        auto text = [](const core::Bytes& bytes) { return std::string(bytes.begin(), bytes.end()); };
        // The side tells the versions apart: 8 pixels for version 1 and 16 for version 2. At four
        // bytes a pixel that makes 256 and 1024 bytes.
        const int side = 8 * version;
        engine::BundleWriter paint;
        paint.Add("paint", "texture", Written([&](auto& stream) {
                      TextureLoader::Write(stream, {.name = "paint",
                                                    .width = side,
                                                    .height = side,
                                                    .format = engine::TextureFormat::Rgba32,
                                                    .pixels = core::Bytes(static_cast<std::size_t>(4 * side * side))});
                  }));
        const core::Bytes wood = Written([](auto& stream) {
            MaterialLoader::Write(stream, {.name = "wood",
                                           .shaderId = FakeRegistries::kShader,
                                           .properties = {{.key = FakeRegistries::kTextureKey,
                                                           .kind = StoredMaterial::Property::eTexture,
                                                           .value = {1, 1, 0, 0},
                                                           .texture = kPaint}}});
        });
        TemplateWriter crate;
        crate.AddRenderer(crate.AddNode({.name = "crate"}), {.primitive = engine::Primitive::Cube, .material = kWood});
        return {{1, version, "resinfo", "", "bytes/", "resinfo"},
                {kPaint, version, "paint", text(paint.Bytes()), "art/", "tex"},
                {kWood, 1, "wood", text(wood), "art/", "material"},
                {kCrate, 1, "crate", text(crate.Write()), "art/", "model"}};
    }
    // The second argument links the resources: the wood to its paint, the crate to its wood.
    // Loading the crate by its id therefore brings all three.
    static core::Bytes Tables(int version) {
        return TableFile(Rows(version), {{kWood, "", std::to_string(kPaint)}, {kCrate, std::to_string(kWood), ""}});
    }

    /// Shows a crate for a moment. The width of its paint, 0 where something is missing.
    int Show() {
        ResourceManager& resources = *ResourceManager::Instance;
        ResourcePtr crate = resources.LoadResourceById(kCrate);
        // Waits for either end, loaded or without a file, so that a missing file gives 0 at once
        // instead of using up the wait.
        if (!crate ||
            !player->device.Until([&] { return crate->IsLoaded() || crate->LoadState() == ResLoadState::eNoFile; }))
            return 0;
        engine::AnyHandle node = crate->CreateInstance().AsObject();
        int width = 0;
        if (node) {
            auto* renderer = static_cast<engine::Node*>(node.Peek())->GetComponent<engine::MeshRenderer>();
            if (engine::Material* wood = renderer->SharedMaterial())
                if (engine::Texture* paint = wood->MainTexture()) width = paint->Width();
        }
        crate->ReleaseInstance(node);
        resources.UnloadResource(crate);
        // Releasing and unloading take effect by the end of a frame. The handle must be empty
        // after it, which shows that the instance is really gone and not just hidden.
        player->device.Frame();
        EXPECT_FALSE(node);
        return width;
    }

    // Members are destroyed in reverse order, so the player goes first, while the server and the
    // registries that it uses are still there.
    ContentServer server;
    FakeRegistries registries;
    std::optional<Player> player;
};

TEST_F(JourneyTest, ResourcesStayWholeWhateverHappensToTheirFiles) {
    EXPECT_EQ(Show(), 8);
    EXPECT_EQ(player->Check(), "update to 2");
    EXPECT_EQ(player->Update(), "done");
    // The first Show() has unloaded the old paint, but a manager may still hold it. The update
    // must not let that one be handed out again, or the width would still be 8.
    EXPECT_EQ(Show(), 16) << "what waited to be unloaded was the old one";

    EXPECT_EQ(player->End([&](auto onDone, auto, auto onError) { player->updates->DeepCheck(onDone, {}, onError); }),
              "done");
    // The repair must not write out a copy of the crate, which is whole inside the pack.
    EXPECT_FALSE(std::filesystem::exists("data/art/crate_v1.kq"));
    EXPECT_EQ(Show(), 16) << "the rest is in the pack, as before";

    // With everything released, a count above 0 would mean that an update or the repair has left a
    // reference behind.
    ResourceManager::Instance->CleanUpAllManagers();
    for (ResType kind : {ResType::eModel, ResType::eMaterial, ResType::eTex}) {
        const ResMgr& manager = *ResourceManager::Instance->GetManager(kind);
        EXPECT_EQ(manager.GetLoadedCount() + manager.GetWaitingCount(), 0) << manager.GetName();
    }
}

}  // namespace
}  // namespace resource
