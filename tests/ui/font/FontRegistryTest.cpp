/*
 * Checks that the registry finds fonts by name and size whatever the case of the name, and that
 * LanguageManager finds them through it between InitSingleton and UnInitSingleton.
 */
#include <gtest/gtest.h>

#include "core/language/LanguageManager.h"
#include "engine/scene/Frame.h"
#include "engine/text/Font.h"
#include "ui/font/FontRegistry.h"

namespace ui {
namespace {

TEST(FontRegistry, FindsFontsByNameAndSize) {
    FontRegistry registry;
    engine::Font *small = engine::Create<engine::Font>(), *any = engine::Create<engine::Font>();
    registry.AddFont("Arial", 20, small, nullptr);
    // Size 0 stands for all sizes: "song" is found at 31 and at 12, while Arial, entered at 20, is
    // missing at 22.
    registry.AddFont("Song", 0, any, nullptr);
    EXPECT_EQ(registry.GetFont("ARIAL", 20), small);
    EXPECT_EQ(registry.GetFont("arial", 22), nullptr);
    EXPECT_EQ(registry.fonts().at("arial").FirstFont(), small);
    EXPECT_EQ(registry.GetFont("song", 31), any);
    registry.InitSingleton();
    EXPECT_EQ(core::LanguageManager::FindFont("song", 12), engine::AnyHandle(any));
    registry.UnInitSingleton();
    EXPECT_FALSE(core::LanguageManager::FindFont("song", 12));
    // Removal takes the name as it stands: "Arial" leaves the entry, kept as "arial", in place.
    registry.RemoveFont("Arial");
    EXPECT_EQ(registry.GetFont("arial", 20), small);
    registry.RemoveFont("arial");
    EXPECT_EQ(registry.GetFont("arial", 20), nullptr);
    EXPECT_FALSE(registry.LoadFont("Arial", {}));
    engine::Frame::Clear();
}

}  // namespace
}  // namespace ui
