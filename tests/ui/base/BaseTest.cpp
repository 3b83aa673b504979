/*
 * Checks two small foundations of the interface: how numbers turn into enum members, also by the
 * registered type's name, and how ids are kept for nodes without outliving them.
 */
#include <gtest/gtest.h>

#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/Types.h"
#include "ui/base/UIEnums.h"

namespace ui {
namespace {

TEST(UIEnums, NumbersBecomeMembers) {
    EXPECT_EQ(ClipModeUtil::FromInt(2), ClipMode::eNone);
    EXPECT_EQ(ClipModeUtil::FromInt(4), ClipMode::eConstrainButDontClip);
    EXPECT_EQ(SpriteTypeUtil::FromInt(6), SpriteType::eMirrorSliced);
    // -1 is no sprite type and falls back to eSimple, whereas for PlayDirection it is a member.
    EXPECT_EQ(SpriteTypeUtil::FromInt(-1), SpriteType::eSimple);
    EXPECT_EQ(PlayDirectionUtil::FromInt(-1), PlayDirection::eReverse);
    EXPECT_EQ(PlayDirectionUtil::FromInt(2), PlayDirection::eToggle);
    EXPECT_EQ(DisableConditionUtil::FromInt(2), DisableCondition::eDisableAfterForward);
    EXPECT_EQ(TextModifierUtil::FromInt(255), TextModifier::eCustom);
    RegisterBaseTypes();
    const engine::Type* type = engine::Type::Find("Tessark.CommonSystem.UICommon.UIEnum.ClipMode");
    ASSERT_TRUE(type);
    // The place in the list isn't the number: the third member has the value 3.
    EXPECT_STREQ(type->members[2].first, "eSoftClip");
    EXPECT_EQ(type->members[2].second, 3);
}

TEST(CallbackIds, EndWithTheirNodes) {
    CallbackIds ids;
    engine::Node* lamp = engine::Create<engine::Node>("lamp");
    ids.Set(*lamp, 7);
    EXPECT_EQ(StreamDataBehaviour::TakeUserID(ids, *lamp), 7);
    for (int i = 0; i < 1000; ++i) {
        engine::Node* node = engine::Create<engine::Node>("row");
        ids.Set(*node, i);
        engine::DestroyImmediate(node);
    }
    // Ids of ended nodes may linger for a while, but must not pile up to a thousand.
    EXPECT_LT(ids.Count(), 200);
    // TakeUserID above has left the entry in place. After Remove it gives 0.
    EXPECT_EQ(ids.Find(*lamp), 7);
    ids.Remove(*lamp);
    EXPECT_EQ(StreamDataBehaviour::TakeUserID(ids, *lamp), 0);
    engine::Frame::Clear();
}

}  // namespace
}  // namespace ui
