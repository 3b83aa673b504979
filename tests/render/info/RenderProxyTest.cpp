/*
 * Checks that a flat list of floats and a list of four-component vectors convert into each other.
 */
#include <gmock/gmock.h>

#include "render/info/RenderProxy.h"

namespace render {
namespace {

TEST(RenderProxy, GroupsNumbersInFours) {
    const std::vector<float> numbers = {1, 2, 3, 4, 5, 6, 7, 8, 9};
    const std::vector<engine::Vector4> groups = RenderProxy::Vector4ArrayFromFloats(numbers);
    // Nine numbers fill two groups; the ninth is dropped, so the way back gives eight.
    EXPECT_THAT(groups, testing::ElementsAre(engine::Vector4{1, 2, 3, 4}, engine::Vector4{5, 6, 7, 8}));
    EXPECT_THAT(RenderProxy::FloatsFromVector4Array(groups), testing::ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
    EXPECT_EQ(RenderProxy::Vector4FromArray(numbers), groups[0]);
    EXPECT_EQ(RenderProxy::Vector4FromArray(std::span(numbers).first(3)), engine::Vector4{}) << "too few";
}

}  // namespace
}  // namespace render
