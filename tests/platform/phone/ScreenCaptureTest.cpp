/*
 * Drives the static capture executors against a small CaptureView that writes down what it is
 * told. The executor needs a node tagged "Game" and a known view type; it then puts one view on
 * that node, reuses it for further captures and needs a new one after DestroyCaptureView. Where
 * node, type or view is absent, calls end without effect.
 */
#include <gmock/gmock.h>

#include "engine/objects/Object.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "platform/phone/ScreenCapture.h"

namespace platform {
namespace {

using testing::ElementsAre;

// Shared by the whole file because the engine creates the views, which leaves the test no chance
// to hand them a list.
std::vector<std::string> heard;

class TestCaptureView : public CaptureView {
    ENGINE_TYPE(TestCaptureView);

public:
    void StartCapture(const CaptureIds& targetFindIds, const CaptureIds&, int callbackId,
                      const CaptureOverlays& overlays) override {
        heard.push_back("start " + std::to_string(targetFindIds.at(0)) + " " + std::to_string(callbackId) + " " +
                        std::to_string(overlays.corner.at(0)));
    }
    void SaveFile() override { heard.push_back("save"); }
    // Immediate destruction matters: the SaveFile that follows in the test must find no view, and
    // no frame runs in between.
    void DestroyView() override { engine::DestroyImmediate(this); }
};
// The type is registered under this string, not under the class name.
ENGINE_DEFINE(TestCaptureView, CaptureView, "CCore.ScreenCaptureView") {}

TEST(ScreenCaptureTest, OneViewServesUntilItIsDestroyed) {
    const auto capture = [](int id) {
        ScreenCaptureExecutor::ExecuteCapture({id}, {}, 7, {}, {}, {}, {}, {}, {}, {4});
    };
    engine::Node* root = engine::Create<engine::Node>("Game");
    root->tag = "Game";
    capture(1);  // nobody takes pictures yet
    // Asking for the type makes it known to the engine. Before this, capture(1) had nothing it
    // could create.
    engine::TypeOf<TestCaptureView>();
    ScreenCaptureExecutor::SaveFile();
    EXPECT_THAT(heard, ElementsAre());

    capture(2);
    capture(3);
    ScreenCaptureExecutor::SaveFile();
    // Two captures, one component: the second went to the existing view.
    EXPECT_EQ(root->GetComponents<CaptureView>().size(), 1u);
    ScreenCaptureExecutor::DestroyCaptureView();
    ScreenCaptureExecutor::SaveFile();
    // The entries read as target id, callback id and corner value. The first and last SaveFile
    // left no entry because no view existed then.
    EXPECT_THAT(heard, ElementsAre("start 2 7 4", "start 3 7 4", "save"));

    engine::DestroyImmediate(root);
    // With the tagged node gone the capture is dropped, so the list keeps its three entries.
    capture(4);
    EXPECT_EQ(heard.size(), 3u);
    EXPECT_TRUE(ShareScreenCacheExecutor::GetSharePhotoBytes().empty());
    EXPECT_THROW(ScreenCacheExecutor::ExecuteSetScreenCacheTex({}, {}, 1), engine::NullReferenceError);
    engine::Frame::Clear();
}

}  // namespace
}  // namespace platform
