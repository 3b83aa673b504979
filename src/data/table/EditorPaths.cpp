/*
 * Builds the paths of editor files from two fixed tables, one for element files and one for binary
 * data. A name is looked up in the table of its namespace, and the project's part, the folder and
 * the file name are then joined. The name "element" is in both tables and gives a different file
 * in each.
 */
#include "data/table/EditorPaths.h"

#include <span>

#include "core/config/ProjectConfig.h"
#include "engine/host/Application.h"

namespace data {

namespace {

struct Place {
    std::string_view name, folder, file;
};

// The folders begin and end with a slash, because the parts are joined without adding any.
constexpr std::string_view kElements = "/EditorData/Element/", kBytes = "/Editordata/bytes/";
constexpr Place kElementFiles[] = {
    {"ElementSceneConfig", kElements, "SceneConfig.txt"},
    {"ElementSceneConfig2D", kElements, "SceneConfig2D.txt"},
    {"element", kElements, "element.ini"},
};
constexpr Place kBytesFiles[] = {
    {"resinfo", kBytes, "resinfo.bytes"},
    {"animevent", kBytes, "animevent.bytes"},
    {"csv", kBytes, "csv.bytes"},
    {"element", kBytes, "element.bytes"},
    {"floatstring", kBytes, "floatstring.bytes"},
    {"concomitantevent", kBytes, "concomitantevent.bytes"},
};

std::string FolderOf(std::span<const Place> places, std::string_view name) {
    // Names have to match exactly, including case. The result doesn't contain the data folder,
    // which PathOf puts in front when asked.
    for (const Place& place : places)
        if (place.name == name) return core::ProjectConfig::Project() + std::string(place.folder);
    return "";
}

std::string PathOf(std::span<const Place> places, std::string_view name, bool relative) {
    // For "csv", a relative path is the project's part followed by "/Editordata/bytes/csv.bytes";
    // otherwise the data folder comes before that.
    for (const Place& place : places)
        if (place.name == name)
            return (relative ? "" : engine::Application::DataFolder()) + FolderOf(places, name) +
                   std::string(place.file);
    return "";
}

}  // namespace

std::string ElementEditorPath::GetFolder(std::string_view name) {
    return FolderOf(kElementFiles, name);
}
std::string ElementEditorPath::GetFilePath(std::string_view name, bool relative) {
    return PathOf(kElementFiles, name, relative);
}
std::string EditorBytesPath::GetFolder(std::string_view name) {
    return FolderOf(kBytesFiles, name);
}
std::string EditorBytesPath::GetFilePath(std::string_view name, bool relative) {
    return PathOf(kBytesFiles, name, relative);
}

}  // namespace data
