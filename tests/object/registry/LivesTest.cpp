/*
 * Throws random calls at a crowd of figures and then checks that a new figure looks just like one
 * made in a fresh world. LookOf turns a figure into text, Create and Change do the damage, and
 * DeleteAll clears up so that the service's counters can be compared with zero. What a former user
 * left behind on a node, a material or an option shows up as a difference between two texts. At
 * the end the resources are unloaded too, and the number of nodes has to be what it was before the
 * first figure.
 */
#include <random>

#include <gmock/gmock.h>

#include "engine/objects/Guard.h"
#include "engine/render/Renderer.h"
#include "engine/strings/Convert.h"
#include "object/node/FastObjectFactory.h"
#include "object/registry/EmptyDisplayObject.h"
#include "object/registry/Figures.h"
#include "render/option/GameObjectOption.h"
#include "resource/items/ResourceConfig.h"

namespace object {
namespace {

using core::eBoneName;
using engine::ToText;
using engine::Vector3;

std::string Text(Vector3 v) {
    return ToText(v.x, 3) + " " + ToText(v.y, 3) + " " + ToText(v.z, 3);
}

/// All that can be seen of a node and what is below it.
std::string Describe(const engine::Node& node, const std::string& indent = "") {
    // Children are walked in their order, so a part that is left over, missing or in another place
    // changes the text as much as a wrong value does.
    const engine::Transform& transform = node.GetTransform();
    std::string text = indent + node.name + (node.ActiveSelf() ? "" : " off") + " layer " + std::to_string(node.layer);
    if (node.name != "arm") text += " at " + Text(transform.LocalPosition());  // the arm moves
    text += " turned " + Text(transform.LocalEulerAngles()) + " size " + Text(transform.LocalScale());
    if (const auto* renderer = node.GetComponent<engine::Renderer>()) {
        text += renderer->IsEnabled() ? " shown" : " hidden";
        text += " order " + std::to_string(renderer->sortingOrder);
        const engine::Material& material = *renderer->SharedMaterial();
        const engine::Color color = material.MainColor();
        text += " " + (material.GetShader() ? material.GetShader()->name : "no shader") + " " +
                Text({color.r, color.g, color.b}) + " " + ToText(color.a, 3) + " " +
                ToText(material.GetFloat("_FlashCol"), 3) + " queue " + std::to_string(material.RenderQueue());
    }
    // The numbers stand side by side without spaces: a visible root without effects that has two
    // entries in _next and mask 0 gives "1100020".
    if (const auto* option = node.GetComponent<render::GameObjectOption>())
        text += " option " + std::to_string(option->IsRoot()) + std::to_string(option->visible()) +
                std::to_string(option->IsGray()) + std::to_string(option->IsDistortion()) +
                std::to_string(option->IsOutline()) + std::to_string(option->_next.size()) +
                std::to_string(option->_op->ROVMask) + (option->_op->pickShape ? " pickable" : "");
    text += "\n";
    for (const engine::Transform* child : transform.Children()) text += Describe(child->GetNode(), indent + "  ");
    return text;
}

class LivesTest : public Figures {
protected:
    // With more than one body per frame figures come up faster and more of them are alive at once.
    // The destructor of Figures sets the budget back.
    LivesTest() { core::QualityLevel::InstantiationBudget = 5; }

    std::string LookOf(int displayId) {
        const std::shared_ptr<DisplayObject> object = MakeNow(displayId);
        // A figure can be showing before its clip plays, so the text is taken only after the stand
        // animation has begun and two more frames have passed. The figure stays alive; the caller
        // has to delete it.
        StepUntil([&] { return object->IsPlayingAnim(kStand); });
        Steps(2);
        return Describe(*object->GetRootNode()->GetNode());
    }
    /// Also what others make when they end.
    void DeleteAll() {
        while (const auto object = Any()) objects->DeleteDisplayObject(object->GetDisplayHandle()), Step();
        // The loop above asks again after each step, because a handler may just have made another
        // figure. Those made inside handlers get none of their own, so this comes to an end. The
        // extra frames let the last ones finish.
        Steps(3);
    }
    // Gives 0 to count - 1, so count must be above zero. The plain remainder is used since mt19937
    // yields the same numbers everywhere for a given seed, which the standard's distributions
    // don't promise.
    int Pick(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    std::shared_ptr<DisplayObject> Any() {
        std::vector<std::shared_ptr<DisplayObject>> all;
        for (const auto& object : objects->GetDisplayObjects())
            if (object) all.push_back(object);
        // The caller gets a share in the figure, which keeps the object alive even if the next
        // call deletes it from the service. With nobody there no random number is used up.
        return all.empty() ? nullptr : all[random() % all.size()];
    }
    void Create() {
        DisplayHandlers handlers;
        // About a quarter of the figures call back into the service while it is calling them.
        if (Pick(4) == 0) {
            handlers.onCreated = [this](DisplayObject& object, int, const engine::Value&) {
                // The figure may be deleted inside its own onCreated, and another one made in the
                // same call, so the service's list changes while it is at work on it.
                if (Pick(2)) objects->DeleteDisplayObject(object.GetDisplayHandle());
                if (Pick(2)) Make(1 + Pick(4));
            };
            handlers.onDestroyed = [this](DisplayObject&) {
                if (const auto other = Any(); other && Pick(2)) objects->DeleteDisplayObject(other->GetDisplayHandle());
                if (Pick(2)) Make(1 + Pick(4));
            };
            handlers.onMoved = [this](Vector3, int, const engine::Value&) {
                // The one picked here can be the very figure whose move has just ended.
                if (const auto other = Any()) objects->DeleteDisplayObject(other->GetDisplayHandle());
            };
        }
        Make(1 + Pick(4), handlers, {static_cast<float>(Pick(9)), 1});
    }
    void Change(DisplayObject& object) {
        // Both are drawn before the choice, whether the case needs them or not: part is 0 to 15
        // and amount 0 to 2.25 in quarters.
        const auto part = static_cast<eBoneName>(Pick(16));
        const float amount = static_cast<float>(Pick(10)) / 4;
        switch (Pick(30)) {
            case 0:
                return objects->DeleteDisplayObject(object.GetDisplayHandle());
            case 1:
                // Of the ids 1 to 5, 3 has no file and 5 has no row, so changes that can't succeed
                // are tried as well.
                object.ChangeModel(1 + Pick(5));
                return;
            case 2:
                return object.SetVisible(Pick(2));
            case 3:
                return object.SetShow(Pick(2));
            case 4:
                return object.MoveTo({amount, 0, 3}, 2);
            case 5:
                return object.RotateToDirection(amount * 90, 0.2f);
            case 6:
                return object.SetScaleXYZ({amount, 1, 1});
            case 7:
                return object.ForceSetAlpha(amount / 3);
            case 8:
                return object.SetNodeOptionValue(amount);
            case 9:
                return object.SetPropertyColor("_Color", {amount, 0, 0, 1});
            case 10:
                return object.SetROVMask(static_cast<unsigned>(Pick(3)));
            case 11:
                return object.SetRenderFlag(Pick(3));
            case 12:
                return object.SetWorldType(Pick(2) ? core::WorldType::eUIWorld : core::WorldType::eTrueWorld);
            case 13:
                return object.PlayAnim(1 + Pick(3), amount / 9, Pick(2), amount);
            case 14:
                return object.SetAnimationRate(amount);
            case 15:
                return object.SetHeightOffset(amount);
            case 16:
                return object.SetEuler({amount, amount, amount});
            case 17:
                object.AttachByInfo(DisplayAttachInfo::Create(part, Pick(2) ? kLantern : kSpark));
                return;
            case 18:
                object.AttachByInfo(DisplayAttachInfo::Create(part, 1 + Pick(3), true));
                return;
            case 19:
                // Asked without looking whether this part holds a lantern, a spark or nothing.
                object.DetachObject(part, kLantern);
                return;
            case 20:
                return object.DetachSlot(part);
            case 21:
                // Any may return this same figure or one that already rides on it, so the service
                // is also asked to seat a figure on itself or to close a ring.
                return object.AddRefObject(Any(), Pick(2) ? part : eBoneName::eMax_Bone);
            case 22:
                return object.RemoveRefObject(Any());
            case 23:
                return object.SetUseAnimationEventTree(Pick(2), 1);
            case 24:
                return object.SetImportantDisplayObject(Pick(2));
            case 25:
                return object.SetPhysicsEnabled(Pick(2));
            case 26:
                return object.SetHeadSceneLight(DisplayObject::HeadLight{{0, amount, 0}});
            case 27:
                objects->SetVIPObject(object.GetDisplayHandle());
                return;
            case 28:
                objects->CloneDisplayObject(object.GetDisplayHandle(), false);
                return;
            case 29:
                // The root node may not be there, and then this case changes nothing.
                if (const auto& root = object.GetRootNode()) {
                    root->SetGray(true), root->SetDistortion(true), root->SetExtraScale({2, 2, 2});
                    root->SetVecColor(amount, 1, 0);
                }
        }
    }

    std::mt19937 random{7};
};

TEST_F(LivesTest, WhateverHappenedBeforeANewFigureIsLikeTheFirst) {
    // Indexed by display id, so place 0 stays unused.
    std::string first[3];
    for (int id : {kKeeper, kGull}) first[id] = LookOf(id);
    DeleteAll();
    core::LogLines log;
    // Many of the random calls are refused with an error, and thousands of such lines would help
    // nobody.
    engine::Log::SetEnabled(false);
    for (int round = 0; round < 40; ++round) {
        for (int i = 0; i < 60; ++i) {
            // Over 60 passes this makes about 20 figures and 15 frames, so several changes usually
            // fall between two frames.
            if (Pick(3) == 0) Create();
            if (const auto object = Any()) Change(*object);
            if (Pick(4) == 0) Step();
        }
        // Rounds 0, 4, 8 and so on give up what is kept in reserve while figures are still alive;
        // the rounds between go on with what was used before.
        if (round % 4 == 0) objects->OnLowMemoryCallback();
        DeleteAll();
        EXPECT_EQ(objects->DisplayObjectTskNums(), 0) << round;
        EXPECT_EQ(objects->ObjectNums(), 0) << round;
        EXPECT_EQ(objects->ShieldCount(), 0) << round;
        // An ASSERT, because once a look differs the later rounds would tell nothing new.
        for (int id : {kKeeper, kGull}) ASSERT_EQ(LookOf(id), first[id]) << round;
        DeleteAll();
    }
    engine::Log::SetEnabled(true);

    // The books: once nobody sleeps any more and the resources have gone, nothing is left.
    objects->OnLowMemoryCallback();
    for (int id : {401, 402, kLantern, kSpark})
        if (const resource::ResourcePtr model = resources->GetLoadedResource(id)) {
            EXPECT_EQ(model->InstanceCount(), 0) << id;
            // A higher count would mean that a deleted figure still holds the model. The local
            // pointer is the second owner and goes at the end of the loop body.
            EXPECT_EQ(model->RefCount(), 2) << id << ": the manager's and this one";
            resources->UnloadResource(model);
        }
    // Four frames of 50 seconds let 200 seconds pass, so that whatever is released after a delay
    // has gone before the nodes are counted.
    for (int i = 0; i < 4; ++i) Step(50);
    EXPECT_EQ(engine::FindObjects<engine::Node>().size(), nodesBefore);
    EXPECT_EQ(resource::ResourceConfig::s_nRenderObjectCount, 0);
}

}  // namespace
}  // namespace object
