/*
 * Turns tables of label styles into JSON and back by walking the fields that each record type
 * describes. ToJson takes the shape from the value; Fill and FromJson take it from what the record
 * already holds, so a record has to exist before it is read. Loading goes from language to path,
 * to list entries, to the map built from them, and a file that can't be read ends in an empty
 * table.
 */
#include <nlohmann/json.hpp>

#include "core/language/LanguageManager.h"
#include "core/log/FrameworkLog.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/objects/Value.h"
#include "ui/style/LabelStyleUtil.h"

/// Tables of styles as JSON: each described field is a key.
namespace ui {

using core::FrameworkLog;
using engine::Value;
using Json = nlohmann::ordered_json;

namespace {

const char* const kAxes[] = {"x", "y", "z", "w"};
const char* const kChannels[] = {"r", "g", "b", "a"};

// The keys follow the order x, y, z, w of a Vector4 in both directions, so a color's r travels in
// x and its a in w. A Vector2 gets x and y alone.
std::span<const char* const> KeysOf(Value::Form form) {
    if (form == Value::Form::Color) return kChannels;
    std::size_t count = form == Value::Form::Vector2 ? 2 : form == Value::Form::Vector3 ? 3 : 4;
    return {kAxes, count};
}

Json ToJson(const Value& value);

Json ToJson(const engine::Record& record) {
    Json object = Json::object();
    for (const engine::Field& field : record.GetType().fields)
        object[field.name] = ToJson(engine::GetField(record.GetType(), &record, field.name));
    return object;
}

Json ToJson(const Value& value) {
    if (value.IsBool()) return value.AsBool();
    if (value.IsInteger()) return value.AsInteger();
    if (value.IsNumber()) return value.AsNumber();
    if (value.IsText()) return value.AsText();
    if (value.IsRecord() && value.AsRecord()) return ToJson(*value.AsRecord());
    // Starts as null: push_back makes an array of it, a key makes an object. An empty list or a
    // null record thus stays null.
    Json json;
    if (value.IsList())
        for (const Value& element : value.AsList()) json.push_back(ToJson(element));
    if (value.IsVector()) {
        engine::Vector4 v = value.AsVector();
        const float numbers[] = {v.x, v.y, v.z, v.w};
        std::size_t i = 0;
        for (const char* key : KeysOf(value.VectorForm())) json[key] = numbers[i++];
    }
    return json;
}

/// `like` tells the kind.
Value FromJson(const Json& json, const Value& like) {
    if (like.IsBool()) return json.get<bool>();
    if (like.IsInteger()) return json.get<std::int64_t>();
    if (like.IsNumber()) return json.get<double>();
    if (like.IsText()) return json.get<std::string>();
    // Lists and null records come back as they were, whatever the file says.
    if (!like.IsVector()) return like;
    float numbers[4] = {};
    std::size_t i = 0;
    // A missing component throws, so a Vector2 with just an x in the file fails at y instead of
    // getting 0 there.
    for (const char* key : KeysOf(like.VectorForm())) numbers[i++] = json.at(key).get<float>();
    engine::Vector4 v{numbers[0], numbers[1], numbers[2], numbers[3]};
    switch (like.VectorForm()) {
        case Value::Form::Color:
            return engine::Color{v.x, v.y, v.z, v.w};
        case Value::Form::Vector2:
            return engine::Vector2{v.x, v.y};
        case Value::Form::Vector3:
            return engine::Vector3{v.x, v.y, v.z};
        default:
            return v;
    }
}

/// Fields that the file lacks stay as they are.
void Fill(engine::Record& record, const Json& object) {
    // Walks the type and not the file, so unknown keys are passed over. A null in place of an
    // object finds no key and changes nothing.
    for (const engine::Field& field : record.GetType().fields) {
        auto found = object.find(field.name);
        if (found == object.end()) continue;
        Value now = engine::GetField(record.GetType(), &record, field.name);
        // A nested record is filled in place through its pointer, which keeps those of its fields
        // that the file lacks.
        if (now.IsRecord() && now.AsRecord())
            Fill(*now.AsRecord(), *found);
        else
            engine::SetField(record.GetType(), &record, field.name, FromJson(*found, now));
    }
}

}  // namespace

std::string LabelStyleUtil::GetStyleFilePath(std::string language) {
    // An empty language means the present one. Where that isn't known the path is empty, which
    // LoadStylesFromFile answers with an empty table.
    if (language.empty()) {
        if (!core::LanguageManager::Instance) {
            FrameworkLog::Warning("获取语言信息，LanguageSingleton.Inst为null!!");
            return {};
        }
        language = core::LanguageManager::Instance->GetCurrentLanguage();
        if (language.empty()) {
            FrameworkLog::Warning("请引擎启动时设置当前语言!!");
            return {};
        }
    }
    return "Assets/EditorData/Localization/labelstyle/" + language + "/labelstyle.json";
}

std::shared_ptr<UILabelStyleSysData> LabelStyleUtil::LoadStylesFromFile(const std::string& path) {
    if (path.empty()) FrameworkLog::Warning("UILabel样式文件路径为空!");
    if (path.empty()) return std::make_shared<UILabelStyleSysData>();
    if (!std::filesystem::exists(path)) {
        FrameworkLog::Log("UILabel样式文件不存在!" + path);
        return std::make_shared<UILabelStyleSysData>();
    }
    // One bad entry drops the whole table: a missing component or a wrong kind throws, and the
    // handler returns a fresh table, not the half-filled one.
    try {
        auto table = std::make_shared<UILabelStyleSysData>();
        Json json = Json::parse(engine::File::ReadText(path));
        for (const Json& entry : json.at("m_allLabelListDatas")) {
            table->m_allLabelListDatas.push_back(std::make_shared<UILabelStyleMainData>());
            Fill(*table->m_allLabelListDatas.back(), entry);
        }
        // The loop fills the list alone, while edits by number go through the map.
        table->SyncMapFromList();
        engine::Log::Info("UILabel样式Json读取成功！" + path);
        return table;
    } catch (const std::exception& error) {
        engine::Log::Error("读取UILabel样式文件失败!" + std::string(error.what()));
        return std::make_shared<UILabelStyleSysData>();
    }
}

std::shared_ptr<UILabelStyleSysData> LabelStyleUtil::LoadLanguageStyles(const std::string& language) {
    return LoadStylesFromFile(GetStyleFilePath(language));
}

bool LabelStyleUtil::WriteLanguageStyles(const std::string& language, core::QelmarStream& stream) {
    return LoadLanguageStyles(language)->WriteData(stream);
}

bool LabelStyleUtil::SaveStylesToFile(UILabelStyleSysData& table, const std::string& path, bool sync) {
    // AddOrReplaceStyle and RemoveStyle change the map alone, so without this step their changes
    // miss the list.
    if (sync) table.SyncListFromMap();
    Json json = ToJson(table);
    // ToJson leaves an empty list null; the file gets an empty array instead.
    if (table.m_allLabelListDatas.empty()) json["m_allLabelListDatas"] = Json::array();
    engine::File::Write(path, json.dump(4));
    engine::Log::Info("UILabel样式保存成功！" + path);
    return true;
}

bool LabelStyleUtil::SaveCurrentStyles() {
    return SaveStylesToFile(CurrentStyles(), GetStyleFilePath({}), true);
}

}  // namespace ui
