/*
 * Writes the annotations from which Lua editors learn the functions, fields and classes that
 * scripts can use. WriteManual starts from the bound classes; while Describe writes one, Types
 * notes each further class that its members mention, and the loop goes on until none is left.
 * Signature turns one form of a method into text, with argument names that are derived from the
 * types unless NameArguments has given some. Those have to be given before WriteManual runs.
 */
#include "script/binder/ScriptManual.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <set>
#include <sstream>
#include <vector>

#include "engine/objects/Type.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaCore.h"

namespace script {

using engine::Kind;
using engine::Method;
using engine::Pass;
using engine::Type;

namespace {

// Types::Name refers to "Rect", "long" and "list<...>" by these spellings, so a change here needs
// one there.
constexpr std::string_view kHead = R"(---@meta
--- What scripts may call, written by the client itself: Lua editors complete names from it and check calls.
--- Each class names the file that declares it. Arguments are named after their types, but for
--- `window` and `part`: the number of a window, and that of something in it, as its text in art/windows has it.

---@class Vector2
---@field x number
---@field y number

---@class Vector3 : Vector2
---@field z number

---@class Vector4 : Vector3
---@field w number

---@class Color
---@field r number
---@field g number
---@field b number
---@field a number

---@class Rect
---@field x number
---@field y number
---@field width number
---@field height number

--- A 64-bit value. It can be calculated with and compared, and be a table's key.
---@class long

--- A list of the client's. Places count from 0; `for place, value in list do` goes through it.
---@class list<T>: { [integer]: T, Length: integer }

)";

std::map<std::string_view, std::string_view>& ArgumentNames() {
    // Made on first use and never destroyed, so NameArguments may be called while other files'
    // statics are being set up.
    static auto& names = *new std::map<std::string_view, std::string_view>;
    return names;
}

// Without a dot, rfind gives npos, and npos + 1 is 0: the whole name stays.
std::string ShortName(std::string_view name) {
    return std::string(name.substr(name.rfind('.') + 1));
}

/// The types of values, and all classes that it has met.
class Types {
public:
    std::string NameOf(const Type& type) {
        // The set tells whether a class is new; the vector keeps a stable order, so WriteManual
        // can go through it while it grows.
        if (met_.insert(&type).second) order_.push_back(&type);
        return type.name;
    }
    /// What a script gets, or may pass.
    std::string Result(const Kind& kind) { return Name(kind, false); }
    std::string Parameter(const Kind& kind) {
        const std::string name = Name(kind, true);
        // This leans on the order of Kind::Code: from Text on, kinds take nil, but for the
        // exceptions named here. A text gives "string?", a float stays "number".
        const bool takesNil = kind.code >= Kind::Code::Text && kind.code != Kind::Code::Any &&
                              kind.code != Kind::Code::Vector && name != "any";
        return takesNil ? name + '?' : name;
    }
    /// By the order in which they were met; those that follow meanwhile included.
    const Type* At(std::size_t place) const { return place < order_.size() ? order_[place] : nullptr; }

private:
    std::string Name(const Kind& kind, bool isPassed) {
        using Code = Kind::Code;
        // Scripts may pass more than they get back: a 64-bit parameter is "long|number" but a
        // result "long", and a list of floats is "number[]" when passed but "list<number>" as a
        // result.
        switch (kind.code) {
            case Code::None:
                return "nil";
            case Code::Bool:
                return "boolean";
            case Code::Int64:
            case Code::UInt64:
                return isPassed ? "long|number" : "long";
            case Code::Float:
            case Code::Double:
                return "number";
            case Code::Text:
                return "string";
            case Code::Vector:
                // Rect shares its code with the vectors, so only the kind's address tells it
                // apart.
                if (&kind == &engine::kRectKind) return "Rect";
                return script::NameOf(kind);
            case Code::Any:
            case Code::Other:
                return "any";
            case Code::List:
                if (isPassed && kind.element->code == Code::UInt8) return "string|list<integer>";  // bytes
                return isPassed ? Name(*kind.element, true) + "[]" : "list<" + Name(*kind.element, false) + ">";
            case Code::Dictionary:
                return "table<" + Name(*kind.items->key, isPassed) + ", " + Name(*kind.element, isPassed) + ">";
            case Code::Script:
                if (isPassed && (&kind == &engine::KindOf<Long8>() || &kind == &engine::KindOf<ULong8>()))
                    return "string|long";
                return Known(static_cast<const ScriptKind&>(kind).expected);
            default:
                // None and Bool are dealt with above, so the codes left below Int64 are taken for
                // the smaller integers.
                if (kind.code < Code::Int64) return isPassed ? "number" : "integer";
                if (kind.element) return Name(*kind.element, isPassed);
                // Classes that nobody has named to scripts can only be handed on.
                return kind.type && !std::strchr(kind.type().name, ':') ? NameOf(kind.type()) : "userdata";
        }
    }
    static std::string Known(std::string_view expected) {
        // `expected` is wording for errors, of which only the beginning counts: "string len not 8"
        // gives "string", "anything" gives "any".
        for (const char* name : {"string", "function", "table", "number"})
            if (expected.starts_with(name)) return name;
        return "any";
    }

    std::set<const Type*> met_;
    std::vector<const Type*> order_;
};

/// One form of a function.
class Signature {
public:
    Signature(Types& types, const Method& method) : method_(method) {
        if (method.call == detail::RefuseRaw) {
            parameters_ = {{"...", "any", false}};
            results_ = {"any"};
            return;
        }
        // Place 0 of `kinds` is the result and 1 to `count` are the parameters. The result goes
        // first, so that values handed back through parameters follow it. NamePart comes before
        // TakeNames so that given names win, and only derived names are numbered.
        AddResult(types, *method.kinds[0]);
        for (int i = 1; i <= method.count; ++i) Add(types, i);
        NamePart();
        if (!TakeNames()) NumberAlike();
    }

    /// "---@param name type" and "---@return type" lines, then the function itself.
    std::string Define(const std::string& table) const {
        std::string text, names;
        for (const Parameter& parameter : parameters_) {
            text += "---@param " + parameter.name + (parameter.isOptional ? "? " : " ") + parameter.type + '\n';
            names += (names.empty() ? "" : ", ") + parameter.name;
        }
        for (const std::string& result : results_) text += "---@return " + result + '\n';
        return text + "function " + table + (method_.isStatic ? '.' : ':') + method_.name + '(' + names + ") end\n";
    }
    std::string Overload() const {
        // A colon in Define implies self, but an overload has to spell it out. A static form with
        // one text and a boolean result gives "---@overload fun(text: string?): boolean".
        std::string names = method_.isStatic ? "" : std::string("self: ") + method_.owner->name, results;
        for (const Parameter& parameter : parameters_)
            names +=
                (names.empty() ? "" : ", ") + parameter.name + (parameter.isOptional ? "?: " : ": ") + parameter.type;
        for (const std::string& result : results_) results += (results.empty() ? ": " : ", ") + result;
        return "---@overload fun(" + names + ')' + results + '\n';
    }

private:
    struct Parameter {
        std::string name, type;
        bool isOptional;
    };

    void AddResult(Types& types, const Kind& kind) {
        // Made stands for a new object of the method's own class, so the owner is named instead.
        if (&kind == &engine::KindOf<detail::Made>())
            results_.push_back(types.NameOf(*method_.owner));
        else if (kind.code != Kind::Code::None)
            results_.push_back(types.Result(kind));
    }

    void Add(Types& types, int place) {
        const Kind& kind = *method_.kinds[place];
        const Pass pass = method_.passes ? method_.passes[place] : Pass::In;
        // Out parameters come back as further results. Ref ones do so only if they are texts or
        // have no `assign`, and vectors passed by Ref never do.
        const bool isBack = pass == Pass::Out || (pass == Pass::Ref && kind.code != Kind::Code::Vector &&
                                                  (!kind.assign || kind.code == Kind::Code::Text));
        if (isBack) AddResult(types, kind);
        if (&kind == &engine::KindOf<Rest>()) {
            parameters_.push_back({"...", "any", false});
            return;
        }
        // With 4 parameters and 1 default, only place 4 is optional; kAnyCount makes all of them
        // so.
        const bool isOptional =
            place > method_.count - method_.defaults || (method_.owner->scriptFlags & kAnyCount) != 0;
        const std::string type = pass == Pass::Out ? "any" : types.Parameter(kind);
        // An Out parameter still takes up its place in the call, so it is listed as "unused" to
        // keep the later arguments where they belong.
        parameters_.push_back({pass == Pass::Out ? "unused" : NameFor(type), type, isOptional});
    }

    /// "transform" for an engine.Transform, "numbers" for a list of numbers.
    static std::string NameFor(std::string_view type) {
        static constexpr std::pair<std::string_view, const char*> kNames[] = {
            {"boolean", "on"},       {"string", "text"},       {"function", "callback"},
            {"any", "value"},        {"table", "values"},      {"long|number", "id"},
            {"userdata", "address"}, {"string|list", "bytes"}, {"string|long", "text"}};
        const bool isList = type.find("[]") != type.npos;
        // Cutting comes after the test for "[]", which would be lost otherwise: "number[]?"
        // becomes "number" and ends as "numberList".
        type = type.substr(0, type.find_first_of("[<?"));
        std::string name;
        for (const auto& [known, use] : kNames)
            if (type == known) name = use;
        if (name.empty()) {
            name = ShortName(type);
            // Lowers a run of capitals except its last, which begins the next word: "Transform"
            // gives "transform", "UIBridge" gives "uiBridge". Without small letters the search
            // gives npos, hence the min.
            const std::size_t capitals = std::min(name.find_first_of("abcdefghijklmnopqrstuvwxyz"), name.size());
            for (std::size_t i = 0; i < std::max<std::size_t>(capitals, 2) - 1 && i < name.size(); ++i)
                name[i] = static_cast<char>(std::tolower(static_cast<unsigned char>(name[i])));
        }
        return isList ? name + "List" : name;
    }

    /// Nearly all that scripts do with windows begins so.
    void NamePart() {
        const bool isOfWindows = std::string_view(method_.owner->name).starts_with("luaBridge.UIBridge.");
        if (!isOfWindows || method_.count < 2) return;
        for (int i : {1, 2})
            if (method_.kinds[i]->code != Kind::Code::Int32) return;
        // Add appends exactly one parameter for each place, so with two or more places these
        // entries exist.
        parameters_[0].name = "window";
        parameters_[1].name = "part";
    }

    bool TakeNames() {
        // The key has a dot even for methods called with a colon, and all forms of a method share
        // the entry. The names are split at spaces and must match the number of parameters,
        // "unused" and "..." included; otherwise the form keeps its derived names.
        const auto found = ArgumentNames().find(method_.owner->name + std::string(".") + method_.name);
        if (found == ArgumentNames().end()) return false;
        std::istringstream all{std::string(found->second)};
        const std::vector<std::string> names{std::istream_iterator<std::string>(all), {}};
        if (names.size() != parameters_.size()) return false;
        for (std::size_t i = 0; i < names.size(); ++i) parameters_[i].name = names[i];
        return true;
    }

    void NumberAlike() {
        for (std::size_t i = 0; i < parameters_.size(); ++i) {
            const std::string name = parameters_[i].name;
            int count = 1;
            // Three parameters called "number" become number1, number2 and number3. The first is
            // renamed last, and the others no longer match when their own turn comes.
            for (std::size_t k = i + 1; k < parameters_.size(); ++k)
                if (parameters_[k].name == name) parameters_[k].name += std::to_string(++count);
            if (count > 1) parameters_[i].name += '1';
        }
    }

    const Method& method_;
    std::vector<Parameter> parameters_;
    std::vector<std::string> results_;
};

std::string FunctionsOf(Types& types, const Type& type, const std::string& table) {
    std::string text;
    std::set<std::string_view> done;
    for (const Method& method : type.methods) {
        // Further forms of a name are reached through `next` from its first entry, so later
        // entries of that name are skipped. Overload lines have to stand above the function they
        // belong to.
        if (!done.insert(method.name).second) continue;
        text += '\n';
        for (const Method* form = method.next; form; form = form->next) text += Signature(types, *form).Overload();
        text += Signature(types, method).Define(table);
    }
    return text;
}

std::string Describe(Types& types, const Type& type) {
    std::string text;
    if (const auto file = detail::BindingFiles().find(type.name); file != detail::BindingFiles().end()) {
        const std::string_view path = file->second;
        // Keeps the path from its last "src/" on, so that the build's own folders don't show.
        // Without one, min turns npos into the length and the rest is empty.
        text = "--- " + std::string(path.substr(std::min(path.rfind("src/"), path.size()))) + '\n';
    }
    text += "---@class " + std::string(type.name);
    if (type.base) text += " : " + types.NameOf(*type.base);
    text += '\n';
    for (const engine::Field& field : type.fields)
        text += "---@field " + std::string(field.name) + ' ' + types.Result(*field.kind) + '\n';
    for (const engine::Property& property : type.properties) {
        // A stored field that notices what is written into it is a property too.
        if (type.FindField(property.name)) continue;
        text += "---@field " + std::string(property.name) + ' ' + types.Result(*property.kind) + '\n';
    }
    // Classes that nobody binds have no table of their own, but their objects have functions.
    if (type.scriptFlags & detail::kBound) return text + type.name + " = {}\n" + FunctionsOf(types, type, type.name);
    // The annotations need a table to stand on; the block keeps this local one from being seen by
    // the classes after it.
    const std::string functions = FunctionsOf(types, type, "object");
    return functions.empty() ? text : "do\n" + text + "local object = {}\n" + functions + "end\n";
}

}  // namespace

// Only views of both texts are stored, so they must live until WriteManual has run; literals do. A
// second call for the same function replaces its names.
void NameArguments(const char* function, const char* names) {
    ArgumentNames()[function] = names;
}

std::string WriteManual() {
    Types types;
    for (const Type* type : Type::All())
        if (type->scriptFlags & detail::kBound) types.NameOf(*type);
    std::map<std::string_view, std::string> classes;
    std::set<std::string> tables;
    // Describe may add classes to `types`, so the end is asked for anew at each turn.
    for (std::size_t i = 0; const Type* type = types.At(i); ++i) {
        const std::string_view name = type->name;
        classes[name] = Describe(types, *type);
        // A name like "a.b.C" needs the tables "a" and "a.b" first. The sorted set puts a shorter
        // prefix before the longer, so outer tables are written before inner ones.
        if (type->scriptFlags & detail::kBound)
            for (std::size_t dot = name.find('.'); dot != name.npos; dot = name.find('.', dot + 1))
                tables.emplace(name.substr(0, dot));
    }
    std::string text(kHead);
    for (const std::string& table : tables)
        if (!classes.contains(table)) text += table + " = {}\n";
    for (const auto& [name, description] : classes) text += '\n' + description;
    return text;
}

}  // namespace script
