/*
 * Turns the text about animation events into the bytes of an AnimEventFile. Each line adds an
 * event or a tree or sets the fade time, and the collected file goes through a stream once the
 * last line is read. A tree looks up its events among those collected so far, so an event has to
 * stand above the trees that use it.
 */
#include "packer/AnimEvents.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "object/motion/AnimationEvents.h"
#include "packer/Lines.h"
#include "packer/Names.h"

namespace sample {
namespace {

using engine::DataError;
using object::AnimationEventDef;

AnimationEventDef ReadEvent(Line& line, const Numbers& numbers) {
    const auto animation = numbers.animations.find(line.Text("plays"));
    if (animation == numbers.animations.end()) throw DataError("the table has no animation " + line.Text("plays"));
    AnimationEventDef event;
    // One number serves as both Id and NameNumber, while AnimIds takes the animation's number from
    // the table.
    event.Id = event.NameNumber = line.NumberedName();
    event.Name = line.Name(1);
    event.AnimIds = {animation->second};
    return event;
}

object::AnimTree ReadTree(Line& line, const std::vector<AnimationEventDef>& events) {
    object::AnimTree tree;
    tree.Id = line.NumberedName();
    object::AnimEventLeaf& root = tree.StateLeaves.emplace_back();
    for (const std::string& name : line.List("events")) {
        const auto event = std::ranges::find(events, name, &AnimationEventDef::Name);
        if (event == events.end()) throw DataError("there is no event " + name);
        root.Children.emplace_back().EventId = event->Id;
    }
    // The root also carries the first event itself: with events=rest,startle it has two children
    // and the EventId of rest.
    root.EventId = root.Children.at(0).EventId;
    return tree;
}

}  // namespace

core::Bytes MakeAnimEvents(std::string_view text, const Numbers& numbers) {
    object::AnimEventFile file;
    file.states = {"any"};
    std::set<std::string> known;
    ForEachLine(text, [&](Line& line) {
        // The kind is part of the key, so event 0 and tree 0 may stand together, while a second
        // event 0 is refused.
        const std::string name = line.Word() + " " + line.Name();
        if (!known.insert(name).second) throw DataError("there is another " + name + " above");
        if (line.Word() == "event")
            file.definitions.push_back(ReadEvent(line, numbers));
        else if (line.Word() == "tree")
            file.trees.push_back(ReadTree(line, file.definitions));
        else if (line.Word() == "fade")
            file.fadeTimes = {{0, 0, line.NumberedName<float>()}};
        else
            throw DataError("there is no " + line.Word() + Only({"event", "fade", "tree"}));
    });
    core::QelmarStream stream;
    file.Transfer(stream);
    return std::move(*stream.DetachMemoryStream());
}

}  // namespace sample
