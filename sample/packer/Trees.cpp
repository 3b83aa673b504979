/*
 * Reads a text that describes a tree, one node per line, builds the nodes with their components in
 * memory and writes them as a stored tree. Each line goes through TreeMaker::Expand, which puts in
 * the meanings of "$" words, and then through AddLine, where TreeWords cuts it up and ReadValue
 * turns words into values by the kind of the field. What refers to other nodes waits in later_
 * until the last line is read. References to resources become small objects with the right class
 * and name, and their numbers go to the caller's needs.
 */
#include "packer/Trees.h"

#include <algorithm>
#include <cctype>
#include <deque>
#include <functional>
#include <map>

#include "bridge/origin/Types.h"
#include "data/table/ConvertUtil.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Error.h"
#include "engine/motion/Types.h"
#include "engine/objects/Value.h"
#include "engine/render/Types.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "engine/text/Font.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "render/picking/Types.h"
#include "resource/kinds/StoredTree.h"
#include "ui/bars/Types.h"
#include "ui/base/Types.h"
#include "ui/binding/PrefabBinder.h"
#include "ui/binding/Types.h"
#include "ui/chat/Types.h"
#include "ui/controls/Types.h"
#include "ui/controls/UIButton.h"
#include "ui/controls/UIPopupList.h"
#include "ui/effects/Types.h"
#include "ui/event/Types.h"
#include "ui/field/Types.h"
#include "ui/font/Types.h"
#include "ui/input/Types.h"
#include "ui/joystick/Types.h"
#include "ui/label/TextWidget.h"
#include "ui/label/Types.h"
#include "ui/layout/Types.h"
#include "ui/lists/Types.h"
#include "ui/panel/Types.h"
#include "ui/scroll/Types.h"
#include "ui/sprite/Types.h"
#include "ui/sprite/UISprite.h"
#include "ui/style/LabelLocalization.h"
#include "ui/style/Types.h"
#include "ui/triggers/Types.h"
#include "ui/tween/Types.h"
#include "ui/widget/Types.h"

namespace sample {
namespace {

using engine::Component;
using engine::DataError;
using engine::Kind;
using engine::Node;
using engine::Object;
using engine::Type;
using engine::Value;
using engine::Vector4;
using resource::ResType;

/// One line's text, from left to right.
class TreeWords {
public:
    explicit TreeWords(std::string_view text) : text_(text) {}

    // Moves past blanks before it looks, which Take and Word rely on. That makes "at = 1,2" the
    // same as "at=1,2".
    bool AtEnd() {
        while (place_ < text_.size() && std::isspace(static_cast<unsigned char>(text_[place_]))) ++place_;
        return place_ == text_.size() || text_.substr(place_).starts_with("//");
    }
    /// Passes over the character if it comes next.
    bool Take(char wanted) {
        if (AtEnd() || text_[place_] != wanted) return false;
        ++place_;
        return true;
    }
    void Need(char wanted) {
        if (!Take(wanted)) throw DataError(std::string("a ") + wanted + " is missing");
    }
    /// Up to a blank, a bracket or "=". Empty where none begins here.
    std::string Word() {
        AtEnd();
        const std::size_t end = std::min(text_.find_first_of(" \t=[]{}", place_), text_.size());
        const std::size_t start = std::exchange(place_, end);
        return std::string(text_.substr(start, end - start));
    }
    std::string Quoted() {
        std::string text;
        for (; place_ < text_.size() && text_[place_] != '"'; ++place_) {
            if (text_[place_] != '\\' || place_ + 1 == text_.size()) {
                text += text_[place_];
                continue;
            }
            const char next = text_[++place_];
            text += next == 'n' ? '\n' : next;
        }
        Need('"');
        return text;
    }

private:
    std::string_view text_;
    std::size_t place_ = 0;
};

// Takes one to four numbers and leaves the others 0: "1,2" gives 1, 2, 0, 0.
Vector4 ReadVector4(const std::string& word) {
    if (word.ends_with(',')) throw DataError("numbers are written without blanks, such as 1,2, and not " + word);
    float parts[4] = {};
    std::size_t count = 0;
    // With "1,2" the starts are 0, 2 and then 4, which is past the size of 3 and ends the loop. A
    // fifth number is refused before it's written, since parts has four places.
    for (std::size_t start = 0; start <= word.size(); ++count) {
        const std::size_t end = std::min(word.find(',', start), word.size());
        const auto number = engine::ParseNumber<float>(word.substr(start, end - start));
        if (!number || count == 4) throw DataError("these are no numbers: " + word);
        parts[count] = *number;
        start = end + 1;
    }
    return {parts[0], parts[1], parts[2], parts[3]};
}

/// A place or size has two numbers at least. A point in place of its comma makes one of them.
const std::string& CheckCommas(const std::string& word) {
    // Returns its own argument, so what it gets from a temporary has to be used within the same
    // expression, as SetOfNode does.
    if (word.find(',') == word.npos) throw DataError("there should be several numbers, with commas: " + word);
    return word;
}

std::int64_t ReadMember(const std::string& word) {
    // The last dot counts, so the class in front can have dots in its own name. An unknown class
    // and an unknown member end in the same error.
    const std::size_t dot = word.rfind('.');
    const Type* type = dot == word.npos ? nullptr : Type::FindLoosely(word.substr(0, dot));
    if (type)
        for (const auto& [name, value] : type->members)
            if (word.substr(dot + 1) == name) return value;
    throw DataError("this is no number: " + word);
}

class TreeMaker {
public:
    // Keeps references to all three, so they have to outlive it. An object is good for one Make,
    // since its state isn't reset.
    TreeMaker(const Numbers& numbers, std::vector<int>& needs, const TreeSetting& more)
        : numbers_(numbers), needs_(needs), more_(more) {}
    // Also runs when Make throws, so a half-built tree doesn't stay behind in the engine. What
    // stands for resources is no part of the tree and goes separately.
    ~TreeMaker() {
        for (const auto& [name, object] : outside_) engine::DestroyImmediate(object.Get());
        if (root_) engine::DestroyImmediate(root_);
    }

    core::Bytes Make(std::string_view text) {
        std::vector<std::string> lines = data::ConvertUtil::Split(text, '\n');
        // AddLine counts line_ up, so it's still one behind here. The line is replaced by its
        // expanded form, which the second loop hands to InLine for what waited.
        for (std::string& line : lines) InLine(line_ + 1, line, [&] { AddLine(line = Expand(line)); });
        if (!root_) throw DataError("there is no node in it");
        // Runs in the order of the text, and by now all nodes have their places. Lines count from
        // 1, so the text is at line - 1.
        for (const auto& [line, fill] : later_) InLine(line, lines[static_cast<std::size_t>(line - 1)], fill);
        if (!parts_.empty()) root_->GetOrAddComponent<ui::PrefabBinder>()->Variables = std::move(parts_);
        return resource::StoredTree::Write(*root_);
    }

private:
    /// With what its words stand for, and without a remark. A line that only says what they do gives nothing.
    std::string Expand(std::string_view text) {
        if (text.starts_with('$')) {
            const std::size_t equals = text.find('=');
            if (equals == text.npos) throw DataError("a = is missing");
            // In "$gold = a=b", equals is 6 and end is 4, which is also the length of "gold", as
            // the "$" has the place 0. The first "=" counts, so a meaning can have others.
            const std::size_t end = text.find_last_not_of(" \t", equals - 1);
            // The blank in front keeps a meaning that begins with "$" from being read as another
            // definition. It's expanded now, so it can use only words from above, and none can
            // contain itself.
            const std::string word(text.substr(1, end)), meaning = Expand(" " + std::string(text.substr(equals + 1)));
            CheckName(word);
            if (!shorts_.emplace(word, meaning).second) throw DataError("there is another $" + word + " above");
            return {};
        }
        std::string expanded;
        bool isQuoted = false;
        for (std::size_t i = 0; i < text.size();) {
            // Words begin here after a blank or at the start of the line, so the "//" in "a//b"
            // and the "$" in "color=$gold" stay as they are.
            const bool isStart = !isQuoted && (i == 0 || text[i - 1] == ' ' || text[i - 1] == '\t');
            if (isStart && text.substr(i).starts_with("//")) break;
            if (isStart && text[i] == '$') {
                const std::size_t end = std::min(text.find_first_of(" \t\r", i), text.size());
                const std::string word(text.substr(i + 1, end - i - 1));
                const auto found = shorts_.find(word);
                if (found == shorts_.end()) throw DataError("nothing is known as $" + word);
                expanded += found->second;
                i = end;
                continue;
            }
            if (text[i] == '"') isQuoted = !isQuoted;
            // Copies both characters at once, so that the quote in \" isn't taken for the end.
            if (isQuoted && text[i] == '\\' && i + 1 < text.size()) expanded += text[i++];
            expanded += text[i++];
        }
        return expanded;
    }

    // component is null where part= stands before the line's first component; then the part is the
    // node itself.
    void AddPart(Node& node, const Component* component, TreeWords& words) {
        auto part = std::make_shared<ui::PrefabVariable>();
        part->Id = engine::ParseNumber<int>(words.Word()).value_or(0);
        part->gObj = &node;
        part->TypeName = component ? component->GetType().name : ui::BindTypeNames::GameObject;
        if (part->Id < 1 || part->Id > 98) throw DataError("a part's number lies between 1 and 98");
        if (std::ranges::find(parts_, part->Id, [](const auto& other) { return other->Id; }) != parts_.end())
            throw DataError("there are two parts " + std::to_string(part->Id));
        parts_.push_back(std::move(part));
    }

    // The first word names the node; each later one is name=value, off or a component, to which
    // the fields after it belong. Blank lines make no node but are counted.
    void AddLine(std::string_view text) {
        ++line_;
        const std::size_t indent = text.find_first_not_of(" \t\r");
        TreeWords words(text);
        if (words.AtEnd()) return;
        Node& node = AddNode(indent, words.Word());
        Component* component = nullptr;
        while (!words.AtEnd()) {
            const std::string name = words.Word();
            if (name.empty()) throw DataError("a word is missing");
            if (words.Take('=')) {
                // After part, a field of the current component goes first, so where it keeps one
                // called "scale", the node's own scale isn't touched. Next come the node's keys,
                // then those of more_. What nobody has taken ends in SetField, which handles
                // enabled and reports the rest.
                if (name == "part")
                    AddPart(node, component, words);
                else if (Keeps(component, name) || !(SetOfNode(node, name, words) || SetMore(node, name, words)))
                    SetField(component, name, words);
            } else if (name == "off") {
                node.SetActive(false);
            } else {
                const Type* type = Type::FindLoosely(name);
                if (!type || !type->make || !type->Is(engine::TypeOf<Component>()))
                    throw DataError("there is no component " + name);
                // Without this look, naming a component that another one has brought along would
                // add it twice.
                component = node.GetComponent(*type);  // some bring others along
                if (!component) component = node.AddComponent(*type);
            }
        }
        // Comes after the whole line, so mAtlas= and the picture's name can stand in either order.
        CheckIsSeen(node);
    }

    /// Scripts can give a picture its atlas, but then its name, too.
    static void CheckIsSeen(Node& node) {
        const auto* label = node.GetComponent<ui::TextWidget>();
        if (label && !label->isValid() && !node.GetComponent<ui::LabelLocalization>())
            throw DataError("a label needs a font: mTrueTypeFont=");
        const auto* sprite = node.GetComponent<ui::UISprite>();
        if (sprite && !sprite->mAtlas && !sprite->spriteName().empty()) throw DataError("a picture needs mAtlas=");
    }

    Node& AddNode(std::size_t indent, const std::string& name) {
        CheckName(name);
        StepBack(parents_, indent);
        if (parents_.empty() && root_) throw DataError("there can be only one first node");
        auto* node = engine::Create<Node>(name);
        node->GetTransform().SetParent(
            parents_.empty() ? &engine::TemplateRoot() : &parents_.back().second->GetTransform(), false);
        // Taken when the node is made. The parent's line has been read by then, so its layer=
        // passes down to what is below it.
        node->layer = parents_.empty() ? 5 : parents_.back().second->layer;  // the interface's
        if (!root_) root_ = node;
        parents_.emplace_back(indent, node);
        return *node;
    }

    // Reads a word only for a key that it knows; after false, the value is still there for SetMore
    // or SetField.
    static bool SetOfNode(Node& node, const std::string& key, TreeWords& words) {
        engine::Transform& place = node.GetTransform();
        const auto vector = [&] {
            const Vector4 value = ReadVector4(CheckCommas(words.Word()));
            return engine::Vector3{value.x, value.y, value.z};
        };
        if (key == "at")
            place.SetLocalPosition(vector());
        else if (key == "angles")
            place.SetLocalEulerAngles(vector());
        else if (key == "scale")
            place.SetLocalScale(vector());
        else if (key == "layer")
            node.layer = static_cast<int>(ReadVector4(words.Word()).x);
        else if (key == "tag")
            node.tag = words.Word();
        else
            return false;
        return true;
    }

    bool SetMore(Node& node, const std::string& key, TreeWords& words) {
        // Hands over a way to read the value and not the value itself. A setting that returns
        // false must not have called it, or SetField would find the value gone.
        return more_ && more_(node, key, [&] { return words.Take('"') ? words.Quoted() : words.Word(); });
    }

    static bool Keeps(const Component* component, const std::string& name) {
        const engine::Field* field = component ? component->GetType().FindField(name) : nullptr;
        return field && field->stored;
    }

    void SetField(Component* component, const std::string& name, TreeWords& words) {
        if (!component) throw DataError("no component stands before " + name);
        if (name == "enabled") return component->SetEnabled(words.Word() != "no");
        const Type& type = component->GetType();
        if (!Keeps(component, name))
            throw DataError(std::string(type.name) + " keeps no " + name + Only(FieldsOf(type)));
        // ReadValue sets this again for a path at any depth, so a list with one path in it waits
        // as a whole. A record's own paths enter later_ before the field that holds the record, so
        // they are filled first.
        waits_ = false;
        const Value value = ReadValue(*type.FindField(name)->kind, words);
        // What names other nodes of the tree is filled when all of them stand.
        const auto fill = [component, &type, name, value, this] {
            if (!engine::SetField(type, component, name, Resolve(value)))
                throw DataError(std::string(type.name) + " doesn't take this for " + name);
        };
        if (waits_)
            later_.emplace_back(line_, fill);
        else
            fill();
        constexpr std::string_view kPictures[] = {"mSpriteName",    "hoverSprite",      "pressedSprite",
                                                  "disabledSprite", "backgroundSprite", "highlightSprite"};
        // Waits even if the field didn't, since the atlas may come later on the line or, for a
        // button, on the line of another node.
        if (std::ranges::find(kPictures, name) != std::end(kPictures))
            later_.emplace_back(
                line_, [this, component, picture = value.AsText()] { CheckPicture(AtlasOf(*component), picture); });
    }

    // A popup list has an atlas of its own. For a button it's that of the sprite at tweenTarget,
    // or at its own node without one. Null where there is no sprite.
    static const ui::UIAtlas* AtlasOf(Component& component) {
        if (const auto* list = dynamic_cast<const ui::UIPopupList*>(&component)) return list->atlas.Get();
        const auto* button = dynamic_cast<const ui::UIButton*>(&component);
        Node& node = button && button->tweenTarget ? *button->tweenTarget : component.GetNode();
        const auto* sprite = node.GetComponent<ui::UISprite>();
        return sprite ? sprite->mAtlas.Get() : nullptr;
    }

    void CheckPicture(const ui::UIAtlas* used, const std::string& picture) const {
        const auto atlas = numbers_.sprites.find(used ? used->Name() : "");
        if (atlas != numbers_.sprites.end() && !picture.empty() && !atlas->second.contains(picture))
            throw DataError("the atlas " + atlas->first + " has no picture " + picture);
    }

    // The first character decides the form, and the order of tests matters: quotes, lists and
    // records come before the kind is looked at, and a text field takes its word before "@", "/"
    // or "#" get a meaning.
    Value ReadValue(const Kind& kind, TreeWords& words) {
        if (words.Take('"')) return words.Quoted();
        if (words.Take('[')) {
            Value::List list;
            while (!words.Take(']')) {
                if (words.AtEnd()) words.Need(']');
                list.push_back(ReadValue(kind.element ? *kind.element : kind, words));
            }
            return list;
        }
        if (words.Take('{')) return ReadRecord(kind, words);
        const std::string word = words.Word();
        if (kind.code == Kind::Code::Text) return word;
        if (word.starts_with('@')) return Outside(kind, word.substr(1));
        if (word.starts_with('/')) {
            waits_ = true;
            paths_.push_back({word.substr(1), kind.type ? &kind.type() : nullptr});
            return std::make_shared<Path>(&paths_.back());
        }
        if (word.starts_with('#')) return ReadColor(word);
        if (word == "yes" || word == "no") return word == "yes";
        if (const auto number = engine::ParseNumber<double>(word)) {
            if (kind.code == Kind::Code::Vector) CheckCommas(word);
            return kind.code == Kind::Code::Float || kind.code == Kind::Code::Double
                       ? Value(*number)
                       : Value(static_cast<std::int64_t>(*number));
        }
        if (word.find(',') != word.npos) return ReadVector4(word);
        return ReadMember(word);
    }

    // A class name may come first, as in {Class field=value}; without it the field's kind gives
    // the class. The record is made at its first field, so a class after that means that a } was
    // forgotten.
    Value ReadRecord(const Kind& kind, TreeWords& words) {
        const Type* type = kind.type ? &kind.type() : nullptr;
        std::shared_ptr<engine::Record> record;
        while (!words.Take('}')) {
            if (words.AtEnd()) words.Need('}');
            const std::string name = words.Word();
            if (!words.Take('=')) {
                if (name.empty()) words.Need('}');
                type = Type::FindLoosely(name);
                if (record || (type && !type->Is(engine::TypeOf<engine::Record>())))
                    throw DataError("a } is missing before " + name);
                if (!type) throw DataError("there is no class " + name);
                continue;
            }
            if (!record) record = MakeRecord(type);
            const engine::Field* field = type->FindField(name);
            if (!field) throw DataError(std::string(type->name) + " has no " + name + Only(FieldsOf(*type)));
            const Value value = ReadValue(*field->kind, words);
            if (const Path* path = AsPath(value)) {
                later_.emplace_back(
                    line_, [=, row = path->row, this] { engine::SetField(*type, record.get(), name, Find(*row)); });
            } else if (!engine::SetField(*type, record.get(), name, value)) {
                throw DataError(std::string(type->name) + " doesn't take this for " + name);
            }
        }
        return record ? record : MakeRecord(type);
    }

    static std::shared_ptr<engine::Record> MakeRecord(const Type* type) {
        if (!type || !type->make || !type->Is(engine::TypeOf<engine::Record>()))
            throw DataError("a record has no class");
        // make gives a bare pointer whose class the cast doesn't test; the check above does. The
        // shared_ptr owns it from here.
        return std::shared_ptr<engine::Record>(static_cast<engine::Record*>(type->make()));
    }

    // ---- References within the tree, which may name what stands further down ----

    struct PathRow {
        std::string path;
        const Type* type;
    };
    // A Record, so that a Value can carry it until the node it names can be looked up.
    struct Path : engine::Record {
        explicit Path(const PathRow* row) : row(row) {}
        const PathRow* row;
    };
    static Path* AsPath(const Value& value) { return dynamic_cast<Path*>(value.AsRecord().get()); }

    Value Resolve(const Value& value) {
        if (const Path* path = AsPath(value)) return Find(*path->row);
        if (!value.IsList()) return value;
        Value::List list;
        for (const Value& item : value.AsList()) list.push_back(Resolve(item));
        return list;
    }

    // Needs the whole tree, for a node further down would be missing before. The field's type
    // decides what comes back: the node, or a component of that class on it.
    Value Find(const PathRow& row) const {
        engine::Transform* place = row.path.empty() ? &root_->GetTransform() : root_->GetTransform().Find(row.path);
        if (!place) throw DataError("there is no node /" + row.path);
        if (!row.type || row.type->Is(engine::TypeOf<Node>())) return &place->GetNode();
        const std::vector<Component*> found = place->GetNode().GetComponents(*row.type);
        if (found.empty()) throw DataError("/" + row.path + " has no " + row.type->name);
        // The comparison gives the index: with a Transform and one more component it's true, so
        // found[1] is taken; a Transform alone is found[0].
        return found[found.size() > 1 && found[0] == place];  // any component means what is there, not its place
    }

    // ---- References to resources: a stand-in of their name and class is enough to write them ----

    Value Outside(const Kind& kind, const std::string& name) {
        if (!kind.type) throw DataError("@" + name + " can't stand here");
        for (const ResType each : {ResType::eUIAtlas, ResType::eUIFont, ResType::eFont, ResType::eUITex, ResType::eTex,
                                   ResType::eMaterial, ResType::eUIPanelResource}) {
            // A material and a picture may have the same name.
            if ((each == ResType::eMaterial) != kind.type().Is(engine::TypeOf<engine::Material>())) continue;
            const auto found = numbers_.resources.find({each, name});
            if (found == numbers_.resources.end()) continue;
            if (std::ranges::find(needs_, found->second) == needs_.end()) needs_.push_back(found->second);
            return StandIn(kind.type(), name);
        }
        throw DataError("there is no resource " + name);
    }

    // There is one object for each class and name, and made refers to its place in outside_, so
    // what is assigned here is found next time. A component needs a node to sit on, so that node
    // is kept and the last line takes the component from it. The node hangs beside the tree and
    // not in it.
    Value StandIn(const Type& type, const std::string& name) {
        engine::Handle<Object>& made = outside_[std::string(type.name) + " " + name];
        if (made) {
        } else if (type.Is(engine::TypeOf<Component>())) {
            auto* node = engine::Create<Node>(name);
            node->GetTransform().SetParent(&engine::TemplateRoot(), false);
            node->AddComponent(type);
            made = node;
        } else if (type.Is(engine::TypeOf<engine::Texture>())) {
            made = engine::Create<engine::Texture2D>();
        } else if (type.Is(engine::TypeOf<engine::Font>())) {
            made =
                engine::Create<engine::Font>(std::vector<std::string>{}, nullptr, std::vector<engine::CharacterInfo>{});
        } else if (type.make) {
            made = static_cast<Object*>(type.make());
        } else {
            throw DataError("@" + name + " can't stand here");
        }
        made->name = name;
        if (!made->GetType().Is(engine::TypeOf<Node>()) || type.Is(engine::TypeOf<Node>())) return made;
        return static_cast<Node*>(made.Get())->GetComponent(type);
    }

    const Numbers& numbers_;
    std::vector<int>& needs_;
    const TreeSetting& more_;
    Node* root_ = nullptr;
    std::vector<std::pair<std::size_t, Node*>> parents_;  ///< how far they stand from the left
    std::map<std::string, engine::Handle<Object>> outside_;
    std::map<std::string, std::string> shorts_;  ///< what words after a "$" stand for
    std::vector<std::shared_ptr<ui::PrefabVariable>> parts_;
    // A deque and not a vector, since each Path points to its row here and push_back must not move
    // it.
    std::deque<PathRow> paths_;
    std::vector<std::pair<int, std::function<void()>>> later_;  ///< with their lines
    int line_ = 0;
    bool waits_ = false;
};

}  // namespace

// Has to run before MakeTree, which looks up components, records and members by the names of their
// classes.
void RegisterTreeTypes() {
    bridge::RegisterOriginTypes();
    engine::RegisterMotionTypes();
    engine::RegisterRenderTypes();
    render::RegisterPickingTypes();
    ui::RegisterBarTypes();
    ui::RegisterBaseTypes();
    ui::RegisterBindingTypes();
    ui::RegisterControlTypes();
    ui::RegisterEffectTypes();
    ui::RegisterEventTypes();
    ui::RegisterFieldTypes();
    ui::RegisterFontTypes();
    ui::RegisterInputTypes();
    ui::RegisterJoystickTypes();
    ui::RegisterLabelTypes();
    ui::RegisterLayoutTypes();
    ui::RegisterListTypes();
    ui::RegisterPanelTypes();
    ui::RegisterScrollTypes();
    ui::RegisterSpriteTypes();
    ui::RegisterStyleTypes();
    ui::RegisterChatTypes();
    ui::RegisterTriggerTypes();
    ui::RegisterTweenTypes();
    ui::RegisterWidgetTypes();
}

// Adds to needs without clearing it and leaves out numbers that are there already. The TreeMaker
// lives until the bytes are written and then takes its nodes with it.
core::Bytes MakeTree(std::string_view text, const Numbers& numbers, std::vector<int>& needs, const TreeSetting& more) {
    return TreeMaker(numbers, needs, more).Make(text);
}

}  // namespace sample
