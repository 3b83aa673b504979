/*
 * Checks how events, property bindings and the interface's tools work on a small scene. A made-up
 * shop offers fields and methods by name and writes down each call it hears, so that a single
 * string shows which handlers ran, in which order and with which number. The event tests change
 * lists while these are running, and the binding tests change one side and let a frame carry the
 * value over. The tools are tried on patches whose depths and places are easy to work out by hand.
 */
#include "core/config/GameConfig.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/Interface.h"
#include "ui/event/EventDelegate.h"
#include "ui/event/PropertyBinding.h"
#include "ui/event/UIEventListener.h"
#include "ui/event/UITools.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;

/// Has properties of every kind, and methods for events.
class Shop : public StreamDataBehaviour {
    ENGINE_TYPE(Shop);

public:
    std::string heard;
    int count = 0;
    float price = 0;
    std::string sign;
    int Stock() const { return stock; }
    void SetStock(int number) { stock = number; }
    int Fixed() const { return 7; }
    int stock = 0;

    void OnBuy(int id) { heard += "buy" + std::to_string(id) + " "; }
    void OnSell(int id) { heard += "sell" + std::to_string(id) + " "; }
    // What it throws must end up in the log and not in the code that runs the list.
    void OnFire(int) { throw engine::Error("it burns"); }
};
// Stored events and bindings find these by name. Stock and SetStock together act as one property
// that can be read and written, while Fixed has no setter. OnSell and OnFire aren't listed, so the
// tests reach them only through callbacks.
ENGINE_DEFINE(Shop, StreamDataBehaviour, "Test.Shop") {
    type.Member("count", &Shop::count)
        .Member("price", &Shop::price)
        .Member("sign", &Shop::sign)
        .Method("Stock", &Shop::Stock)
        .Method("SetStock", &Shop::SetStock)
        .Method("Fixed", &Shop::Fixed)
        .Method("OnBuy", &Shop::OnBuy);
}

class EventTest : public Interface {
protected:
    // The shop has to be declared before the callbacks, since members are initialized in this
    // order and the callbacks take its pointer.
    Shop* shop = AddNode("shop", panel->GetTransform())->AddComponent<Shop>();
    EventCallback buy{shop, &Shop::OnBuy}, sell{shop, &Shop::OnSell}, fire{shop, &Shop::OnFire};
};

TEST_F(EventTest, ListsRunEachEntryOnce) {
    EventDelegates list;
    auto first = EventDelegate::AddCallback(list, buy, 1);
    EXPECT_EQ(EventDelegate::AddCallback(list, buy, 9), first) << "an equal callback stays as it is";
    EventDelegate::AddCallback(list, fire, 0, true);
    EventDelegate::AddCallback(list, sell, 2, true);
    EventDelegate::Add(list, EventDelegate(shop, "OnBuy"), false);
    EventDelegate::Add(list, EventDelegate(shop, "OnBuy"), false);
    // Six additions leave four entries, because the second buy and the second OnBuy each equal one
    // that is already there.
    ASSERT_EQ(list.size(), 4u);
    EventDelegate::ExecuteAll(list);
    // The 1 shows that adding buy again with 9 changed nothing, and sell is heard although fire
    // threw just before it. The entry by name passes its default number, 0.
    EXPECT_EQ(shop->heard, "buy1 sell2 buy0 ");
    EXPECT_NE(logged.find("it burns"), std::string::npos);
    EXPECT_EQ(list.size(), 2u) << "those for once are gone";

    // It was added for one run only and has left the list by itself, so there is nothing to
    // remove.
    EXPECT_FALSE(EventDelegate::Remove(list, sell));
    EXPECT_TRUE(EventDelegate::Remove(list, EventDelegate(shop, "OnBuy")));
    EXPECT_EQ(list[0], first) << "a callback is another entry than a method";

    // Callbacks that register themselves anew while they run, and one that puts another in its place.
    shop->heard.clear();
    EventCallback anew[2];
    for (EventCallback& own : anew)
        own = [&](int id) {
            shop->heard += "again ";
            // This moves the callback to the end of the list that is running. The run must neither
            // skip the entry that slides into its place nor reach the new one, or it would never
            // end.
            EventDelegate::Remove(list, own);
            EventDelegate::AddCallback(list, own, id);
        };
    EventDelegate::Set(list, anew[0]);
    EventDelegate::AddCallback(list, anew[1]);
    EventDelegate::AddCallback(list, buy, 4);
    EventDelegate::ExecuteAll(list);
    EXPECT_EQ(std::exchange(shop->heard, ""), "again again buy4 ");
    // The callback replaces the whole list, itself included, while it is being called.
    EventDelegate::Set(list, EventCallback([&](int) { EventDelegate::Set(list, buy); }));
    EventDelegate::ExecuteAll(list);
    EXPECT_EQ(shop->heard, "") << "it waits for the next event";

    // As a template stores them: the same method with two numbers.
    for (int id : {1, 2}) {
        auto stored = std::make_shared<EventDelegate>(shop, "OnBuy");
        stored->m_userID = id;
        // The second entry is pushed directly, without the search for an equal one that Add makes.
        id == 1 ? EventDelegate::Set(list, stored) : list.push_back(stored);
    }
    EventDelegate::ExecuteAll(list);
    EXPECT_EQ(shop->heard, "buy1 buy2 ");

    engine::DestroyImmediate(&shop->GetNode());
    EXPECT_FALSE(EventDelegate::IsValid(list));
    // The target is destroyed, so the entry reports false and calls nothing.
    EXPECT_FALSE(list[0]->Execute());
}

TEST_F(EventTest, ListenersHandEventsOn) {
    Node& node = AddPatch({})->GetNode();
    UIEventListener& listener = UIEventListener::Get(node);
    std::string heard;
    auto hear = [&](const char* what) {
        return ClickEventHandler(
            [&heard, what](Node* object, int id) { heard += object->name + what + std::to_string(id) + " "; });
    };
    const ClickEventHandler before = hear("<"), after = hear(">"), always = hear("!");
    ClickEventHandler once;
    // The handler takes itself by reference, because it needs its own value to unregister and has
    // none yet when the lambda is made.
    once = [&](Node* object, int) {
        heard += "once ";
        listener.RemoveonClick(once);
        listener.RegistonClick(always);
        // At the first click 13 characters have been heard, "patch<0 once ", so the inner event
        // runs and "patch<0" appears a second time.
        if (heard.size() < 30) listener.CallonBeforeClick(object);  // events may cause each other
    };
    // Only the handlers of the click itself receive this number. Those before and after it, and
    // the drag, get 0.
    StreamDataBehaviour::s_DicClickID.Set(node, 7);
    listener.RegistonBeforeClick(before);
    listener.RegistonClick(once);
    listener.RegistonClick(hear("="));
    listener.RegistonAfterClick(after);
    listener.RegistonDragStart(hear("drag"));

    node.SendMessage("OnClick");
    node.SendMessage("OnDragStart");
    EXPECT_EQ(std::exchange(heard, ""), "patchdrag0 ") << "only drags reach a node without a collider";
    UITools::AddWidgetCollider(node);
    node.SendMessage("OnClick");
    // The handler added during this click isn't heard yet; it joins in at the next one.
    EXPECT_EQ(std::exchange(heard, ""), "patch<0 once patch<0 patch=7 patch>0 ");
    node.SendMessage("OnClick");
    EXPECT_EQ(std::exchange(heard, ""), "patch<0 patch=7 patch!7 patch>0 ");
    listener.Clear();
    node.SendMessage("OnClick");
    EXPECT_EQ(heard, "");
}

TEST_F(EventTest, PropertiesFollowEachOther) {
    auto bind = [&](const char* source, const char* target) {
        auto* binding = AddNode("binding", panel->GetTransform())->AddComponent<PropertyBinding>();
        binding->source = std::make_shared<PropertyReference>(shop, source);
        binding->target = std::make_shared<PropertyReference>(shop, target);
        return binding;
    };
    PropertyBinding* text = bind("sign", "count");
    PropertyBinding* number = bind("price", "Stock");
    shop->sign = "12";
    shop->price = 2.5f;
    engine::Frame::Run();
    EXPECT_EQ(shop->count, 12);
    EXPECT_EQ(shop->stock, 2) << "halves go to the even neighbour";
    shop->price = 3.5f;
    engine::Frame::Run();
    EXPECT_EQ(shop->stock, 4);
    EXPECT_EQ(logged, "");
    shop->sign = "twelve";
    engine::Frame::Run();
    // The text is no number, so the target keeps its last value.
    EXPECT_EQ(shop->count, 12);
    EXPECT_NE(logged.find("Unable to convert"), std::string::npos);
    EXPECT_FALSE(PropertyReference(shop, "Fixed").Set(3)) << "it can only be read";
    // The text would go on writing to count, which the other binding is about to use.
    engine::DestroyImmediate(text);

    // From here on count and Stock follow each other. In the first frame the source wins, so stock
    // goes from 4 to 12; afterwards whichever side has changed is carried over.
    number->source->Set(shop, "count");
    number->direction = BindingDirection::eBiDirectional;
    engine::Frame::Run();
    EXPECT_EQ(shop->stock, 12);
    shop->stock = 20;
    engine::Frame::Run();
    EXPECT_EQ(shop->count, 20);
    shop->count = 30;
    engine::Frame::Run();
    EXPECT_EQ(shop->stock, 30);
    // An empty value resets a property: the text becomes empty and both numbers 0, which leaves
    // "0" when they are put together.
    for (const char* name : {"sign", "count", "Stock"}) EXPECT_TRUE(PropertyReference(shop, name).Set({})) << name;
    EXPECT_EQ(shop->sign + std::to_string(shop->count + shop->stock), "0");
}

TEST_F(EventTest, DepthsStayInOrder) {
    Patch* patches[] = {AddPatch({.depth = 3}), AddPatch({.depth = 3}), AddPatch({.depth = 7}),
                        AddPatch({.depth = 10})};
    auto depths = [&] {
        std::string text;
        for (const Patch* patch : patches) text += std::to_string(patch->depth()) + " ";
        return text;
    };
    engine::Frame::Run();
    // The highest depth is 10, so the next free one is 11.
    EXPECT_EQ(UITools::CalculateNextDepth(&panel->GetNode()), 11);
    UITools::NormalizeWidgetDepths(&panel->GetNode());
    // Equal depths stay equal and gaps close: 3, 3, 7, 10 become 0, 0, 1, 2.
    EXPECT_EQ(depths(), "0 0 1 2 ");
    UITools::BringForward(&patches[0]->GetNode());
    EXPECT_EQ(depths(), "3 0 1 2 ");
    UITools::PushBack(&patches[3]->GetNode());
    // The last patch goes below the one at 0, and the depths start from 0 again. The two at 0 and
    // 1 move up by one, and the first keeps 3.
    EXPECT_EQ(depths(), "3 1 2 0 ");
    EXPECT_EQ(UITools::GetRaycastDepth(&root->GetNode()), 0);
    for (Patch* patch : patches) patch->SetEnabled(false);
    // With no enabled widget left the answer is the largest int, so any real depth compares as
    // lower.
    EXPECT_EQ(UITools::GetRaycastDepth(&root->GetNode()), std::numeric_limits<int>::max());
}

TEST_F(EventTest, ToolsMakeAndPlaceThings) {
    panel->GetNode().layer = 5;
    auto* patch = UITools::AddWidget<Patch>(panel->GetNode());
    EXPECT_EQ(patch->Name(), "Patch");
    EXPECT_EQ(patch->GetNode().layer, 5);
    // The number 32 isn't taken as a layer.
    EXPECT_EQ(UITools::AddChild(&panel->GetNode(), patch->GetNode(), 32)->layer, 5) << "the copy's own";
    EXPECT_EQ(UITools::GetHierarchyPath(&patch->GetNode()), "root\\panel\\Patch");
    EXPECT_EQ(UITools::GetOrCreateImmediateWidget<Patch>("now"), UITools::GetOrCreateImmediateWidget<Patch>("now"));

    engine::Frame::Run();
    // 80 by 60 pixels, and a widget of 20 that hangs over the right edge.
    patch->SetDimensions(20, 20);
    patch->GetTransform().SetLocalPosition({35, -25, 0});
    UITools::FitOnScreen(*camera, patch->GetTransform());
    // The edges lie at 40 and -30, and half the widget is 10. So x is pulled back from 35 to 30
    // and y from -25 to -20.
    EXPECT_LT(Distance(patch->GetTransform().LocalPosition(), {30, -20, 0}), 0.001f);
    UITools::FitOnScreen(camera, patch->GetTransform(), {0, 0, 0});
    EXPECT_EQ(patch->GetTransform().LocalPosition().y, -20);

    const std::vector<std::uint8_t> bytes{1, 2, 3};
    EXPECT_TRUE(UITools::Save("ui/tools.bin", bytes));
    EXPECT_EQ(UITools::Load("ui/tools.bin"), bytes);
    // Saving no value at all removes the file, so the next load finds nothing.
    EXPECT_TRUE(UITools::Save("ui/tools.bin", std::nullopt));
    EXPECT_FALSE(UITools::Load("ui/tools.bin"));
    EXPECT_EQ(logged, "");
    // Paths that climb out of the folder and absolute ones are refused.
    EXPECT_FALSE(UITools::Save("../tools.bin", bytes));
    EXPECT_FALSE(UITools::Load("/etc/passwd"));
}

}  // namespace
}  // namespace ui
