/*
 * Turns the list in resources.csv into the packed files of one release. MakeResources checks the
 * tables and the list, lets ReadNumbers gather the names and numbers by which resources refer to
 * each other, and then has Make pick a maker for each one. A maker returns the file and may also
 * fill the resource's needs and extra, which the tables written afterwards contain. The sums that
 * the release before left behind decide which resources keep their older version. The bundle of
 * tables comes last, because it lists the sizes and sums of everything else.
 */
#include "packer/Resources.h"

#include <algorithm>
#include <filesystem>
#include <functional>
#include <memory>
#include <set>

#include "core/files/Md5Util.h"
#include "core/stream/QelmarStream.h"
#include "core/stream/Zlib.h"
#include "data/table/ConvertUtil.h"
#include "data/table/CsvFileUtil.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/files/File.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/AnimEvents.h"
#include "packer/Atlas.h"
#include "packer/Concomitants.h"
#include "packer/CutScenes.h"
#include "packer/Effects.h"
#include "packer/Elements.h"
#include "packer/Figures.h"
#include "packer/Films.h"
#include "packer/Lines.h"
#include "packer/Maps.h"
#include "packer/Models.h"
#include "packer/Names.h"
#include "packer/PixelFont.h"
#include "packer/Scenes.h"
#include "packer/Sounds.h"
#include "packer/Sprites.h"
#include "packer/Tables.h"
#include "packer/Trees.h"
#include "packer/Weather.h"
#include "resource/items/ResTables.h"

namespace sample {

namespace fs = std::filesystem;
using core::Bytes;
using core::QelmarStream;
using data::CsvTable;
using resource::ResType;

namespace {

constexpr const char* kList = "resources.csv";
// These tables may be absent. Whoever reads one looks first whether it exists.
constexpr const char *kPointTable = "tables/client/virtualpoint.csv", *kFloatTable = "tables/client/floatstring.csv",
                     *kFeatureTable = "tables/client/featureinfo.csv";
constexpr int kFirstClip = 3;  ///< its column in the table of clips

// ---- Tables ----

/// A cell by the key of its column.
std::string Cell(const CsvTable& table, int row, std::string_view key) {
    // Columns are found by key, so their order in the source is free here. Code that passes a
    // column's number instead relies on the order.
    for (int column = 0; column < table.GetColumnCount(); ++column)
        if (table.GetColumnKey(column) == key) return table.GetData(row, column);
    throw engine::DataError(table.FileName() + " has no column " + std::string(key));
}

// Cells go in by position, so they have to stand in the order of the table's columns.
void AddRow(CsvTable& table, const std::vector<std::string>& cells) {
    const int row = table.AddRow();
    for (std::size_t column = 0; column < cells.size(); ++column)
        table.SetData(row, static_cast<int>(column), cells[column]);
}

/// Each table is named after its file.
QelmarStream PackTables(const std::vector<std::string>& paths) {
    // Kinds with holders of their own come first. The last loop then gives a plain holder just to
    // those for which CreateHolder still returns nothing, and so replaces none of the others.
    data::CsvTableRegistry kinds;
    for (const resource::ResourceTable& table : resource::s_resourceTables)
        kinds.RegisterKind(static_cast<int>(table.kind), table.name, table.make);
    kinds.RegisterKind(static_cast<int>(core::CsvKind::eShaderIndex), "shaderindex", &data::ShaderIndexTable::Create);
    // Nothing is special about those that the client can't read yet.
    for (int kind = 1; kind <= static_cast<int>(core::CsvKind::eScene2DInfo); ++kind)
        if (!kinds.CreateHolder(kind))
            kinds.RegisterKind(kind, std::string(core::CsvKindUtil::ToName(core::CsvKind{kind})),
                               [] { return std::make_shared<data::CsvTableHolder>(); });
    QelmarStream stream;
    data::CsvFileUtil::WriteTablePack(stream, paths);
    return stream;
}

/// Copies that can be packed.
std::vector<std::string> StageTables(const Sources& sources, const std::string& folder, const std::string& staging) {
    // The paths keep the order of the list and stay valid until MakeResources removes the staging
    // folder.
    std::vector<std::string> paths;
    for (const std::string& name : sources.List(folder)) {
        paths.push_back(staging + "/" + name);
        engine::File::Write(paths.back(), sources.ReadTable(name));
    }
    return paths;
}

// ---- One resource ----

struct Job {
    // A job merely refers to what MakeResources owns, and lasts for one call of Make.
    const Sources& sources;
    const Numbers& numbers;
    const std::string& source;
    Resource& resource;  ///< gets its needs
    const std::string& staging;
};

Bytes MakeTexture(Job& job) {
    engine::BundleWriter bundle;
    bundle.Add(job.resource.name, "texture", ReadTexture(job.sources, job.source));
    return bundle.Bytes();
}

// The name of the resource is also the family name inside the font.
Bytes MakeFont(Job& job) {
    engine::BundleWriter bundle;
    bundle.Add(job.resource.name, "font", MakePixelFont(job.sources.ReadText(job.source), job.resource.name));
    return bundle.Bytes();
}

// The needs are handed over by reference and end up in the relation table, which is therefore
// written after all makers have run.
Bytes MakeMaterialFile(Job& job) {
    return MakeMaterial(job.sources.ReadText(job.source), job.resource.name, job.numbers, job.resource.needs);
}

Bytes MakeModelFile(Job& job) {
    // Searched for anywhere in the source, not just at its end, because settings may follow the
    // file's name.
    if (job.source.find(".figure") != job.source.npos)
        return MakeFigure(ReadFigure(job.sources, job.source), job.resource.name, job.numbers, job.resource.needs);
    return MakeModel(job.sources, job.sources.ReadText(job.source), job.numbers, job.resource.needs);
}

Bytes MakeClipFile(Job& job) {
    const FigureClip clip =
        MakeFigureClip(job.sources, job.sources.ReadText(job.source), job.resource.name, job.numbers);
    // The animation's number sits above the lowest 24 bits and the length below: animation 5 with
    // 1200 milliseconds gives 83887280. A length of 16777216 or more would run into the number.
    // The resource table passes the value on.
    job.resource.extra = clip.animation << 24 | clip.milliseconds;
    return core::ZlibUtil::CompressBuffer(clip.file);
}

Bytes MakeEffectFile(Job& job) {
    return MakeEffect(job.sources.ReadText(job.source), job.resource.name, job.numbers, job.resource.needs);
}

Bytes MakeAtlasFile(Job& job) {
    return MakeAtlas(job.sources, job.sources.ReadText(job.source), job.resource.name, job.numbers);
}

/// Windows and fonts of the user interface.
Bytes MakeTreeFile(Job& job) {
    engine::BundleWriter bundle;
    bundle.Add(job.resource.name, "tree", MakeTree(job.sources.ReadText(job.source), job.numbers, job.resource.needs));
    return bundle.Bytes();
}

Bytes MakeSceneFile(Job& job) {
    return MakeScene(job.sources, job.sources.ReadText(job.source), job.resource.name, job.numbers);
}

Bytes MakeFilmFile(Job& job) {
    return MakeFilm(job.sources, job.sources.ReadText(job.source));
}

Bytes MakeCutSceneFile(Job& job) {
    return core::ZlibUtil::CompressBuffer(MakeCutScene(job.sources, job.sources.ReadText(job.source), job.numbers));
}

Bytes MakeMapFile(Job& job) {
    return core::ZlibUtil::CompressBuffer(
        MakeMap(job.sources, job.sources.ReadText(job.source), job.resource.id, job.numbers));
}

Bytes MakeWeatherFile(Job& job) {
    return core::ZlibUtil::CompressBuffer(MakeWeather(job.sources, job.sources.ReadText(job.source), job.numbers));
}

Bytes MakeElementFile(Job& job) {
    return core::ZlibUtil::CompressBuffer(MakeElements(job.sources.ReadText(job.source), job.numbers));
}

Bytes MakeAnimEventFile(Job& job) {
    return core::ZlibUtil::CompressBuffer(MakeAnimEvents(job.sources.ReadText(job.source), job.numbers));
}

Bytes MakeConcomitantFile(Job& job) {
    return core::ZlibUtil::CompressBuffer(MakeConcomitants(job.sources.ReadText(job.source), job.numbers));
}

// The bundle holds names with empty contents, taken from the shader table by way of ReadNumbers.
// The resource's own source isn't read here, though it must exist like that of any other line.
Bytes MakeShaders(Job& job) {
    engine::BundleWriter bundle;
    for (const auto& [name, id] : job.numbers.shaders) bundle.Add(name, "shader", "");
    return bundle.Bytes();
}

Bytes MakeSpritesFile(Job& job) {
    FigureSprites sprites = MakeSprites(job.sources.Read(job.source), job.resource.name, job.numbers);
    // Packed as for clips, with the lower 24 bits left at zero.
    job.resource.extra = sprites.animation << 24;
    return std::move(sprites.file);
}

// The source is a folder here, and its tables are staged as files first, since PackTables works on
// paths.
Bytes MakeTables(Job& job) {
    return core::ZlibUtil::CompressBuffer(PackTables(StageTables(job.sources, job.source, job.staging)).GetBytes());
}

Bytes MakeSounds(Job& job) {
    return core::ZlibUtil::CompressBuffer(MakeSoundConfig(job.sources.ReadText(job.source), job.numbers));
}

Bytes MakeBank(Job& job) {
    return core::ZlibUtil::CompressBuffer(
        MakeSoundBank(job.sources, job.sources.ReadText(job.source), job.resource.name));
}

Bytes MakeFloating(Job& job) {
    const std::string text = job.sources.ReadText(job.source);
    // The names are gathered before anything is packed, so that a row of the float table with an
    // unknown clip stops the run and is reported with its line in the table.
    const std::set<std::string> clips = ListNames(text, "clip");
    if (fs::exists(job.sources.Path(kFloatTable))) {
        const auto kinds = LoadTable(job.sources, kFloatTable);
        for (int row = 0; row < kinds->GetRowCount(); ++row)
            if (const std::string clip = kinds->GetData(row, 1); !clips.contains(clip))
                throw engine::DataError("there is no clip " + clip + ", which " + kFloatTable + " names in line " +
                                        std::to_string(kFirstLine + row));
    }
    return core::ZlibUtil::CompressBuffer(MakeFloatingClips(text));
}

// Pairs a type with a plain function, which lets the list below be a constant.
struct Maker {
    ResType kind;
    Bytes (*make)(Job& job);
};
// A new type of resource needs a line here, or Make refuses it. eResInfo has none, because
// MakeResources builds that one by itself. Windows and fonts of the user interface share a maker.
constexpr Maker kMakers[] = {{ResType::eTex, MakeTexture},
                             {ResType::eMaterial, MakeMaterialFile},
                             {ResType::eModel, MakeModelFile},
                             {ResType::eShader, MakeShaders},
                             {ResType::eCsvList, MakeTables},
                             {ResType::eEffect, MakeEffectFile},
                             {ResType::eFont, MakeFont},
                             {ResType::eUIAtlas, MakeAtlasFile},
                             {ResType::eUIFont, MakeTreeFile},
                             {ResType::eUIPanelResource, MakeTreeFile},
                             {ResType::eSound, MakeBank},
                             {ResType::eSoundConfig, MakeSounds},
                             {ResType::eAnim, MakeClipFile},
                             {ResType::eFloatString, MakeFloating},
                             {ResType::eOriginScene, MakeSceneFile},
                             {ResType::eOriginMovie, MakeFilmFile},
                             {ResType::eSceneCfg, MakeMapFile},
                             {ResType::eSprite, MakeSpritesFile},
                             {ResType::eCutScene, MakeCutSceneFile},
                             {ResType::eElement, MakeElementFile},
                             {ResType::eEnvironment, MakeWeatherFile},
                             {ResType::eAnimEvent, MakeAnimEventFile},
                             {ResType::eConcomitant, MakeConcomitantFile}};

// Takes the job by value, so that the caller can write it in place while makers still get
// something they can refer to. The work runs within InSource, which is given the source's name.
Bytes Make(Job job) {
    return InSource(job.source, [&] {
        for (const Maker& maker : kMakers)
            if (maker.kind == job.resource.kind) return maker.make(job);
        throw engine::DataError("the packer doesn't know the type of " + job.resource.name + " in resources.csv");
    });
}

// ---- All of them ----

Numbers ReadNumbers(const Sources& sources, const std::vector<Resource>& resources) {
    // Everything here must be known before the first resource is made, since one may refer to
    // another that stands further down in the list. Names are unique within a type only, hence the
    // pairs as keys.
    Numbers numbers;
    for (const Resource& resource : resources) {
        numbers.resources[{resource.kind, resource.name}] = resource.id;
        numbers.sources[{resource.kind, resource.name}] = resource.source;
        InSource(resource.source, [&] {
            // Read on demand: a source is opened as text just for the four types below, as others
            // may be folders or pictures.
            const auto text = [&] { return sources.ReadText(resource.source); };
            if (resource.kind == ResType::eUIAtlas) numbers.sprites[resource.name] = ListSprites(text());
            // Sprites are kept for each atlas by name. Elements, events and sounds have one set
            // each, which a later resource of the same type would replace.
            if (resource.kind == ResType::eElement) numbers.elements = ListNames(text(), "element");
            if (resource.kind == ResType::eAnimEvent) numbers.events = ListNames(text(), "event");
            if (resource.kind == ResType::eSoundConfig) numbers.sounds = ListSounds(text());
        });
    }
    const auto shaders = LoadTable(sources, kShaderTable);
    // A set, because several shaders can share a property, and because its order gives the numbers
    // at the end.
    std::set<std::string> properties;
    for (int row = 0; row < shaders->GetRowCount(); ++row) {
        const std::string name = Cell(*shaders, row, "matname");
        // A shader in the table needs a recipe in the engine under the same name; the recipe tells
        // its properties.
        const engine::ShaderRecipe* shader = engine::FindShaderRecipe(name);
        if (!shader) throw engine::DataError(std::string(kShaderTable) + ": there is no shader " + name);
        numbers.shaders[name] = shaders->GetIntData(row, 1);
        for (engine::PropertyId property : shader->properties) properties.insert(property.Name());
    }
    const auto animations = LoadTable(sources, kAnimationTable);
    for (int row = 0; row < animations->GetRowCount(); ++row)
        numbers.animations[Cell(*animations, row, "name")] = animations->GetIntData(row, 0);
    const auto figures = LoadTable(sources, kFigureTable), clips = LoadTable(sources, kClipTable);
    for (int figure = 0; figure < figures->GetRowCount(); ++figure) {
        // The entry is made even if no clip is found, so a figure without clips is known with an
        // empty set.
        std::set<std::string>& known = numbers.clips[figures->GetIntData(figure, 0)];
        // Figures lead to clips by way of their model. If figure 7 has model 40, and the row of
        // model 40 has a number other than 0 in the column "walk", figure 7 knows "walk". Several
        // figures may share a model and then know the same clips.
        for (int model = 0; model < clips->GetRowCount(); ++model)
            for (int column = kFirstClip; column < clips->GetColumnCount(); ++column)
                if (figures->GetIntData(figure, 1) == clips->GetIntData(model, 0) &&
                    clips->GetIntData(model, column) != 0)
                    known.insert(clips->GetColumnKey(column));
    }
    if (fs::exists(sources.Path(kFeatureTable))) {
        const auto features = LoadTable(sources, kFeatureTable);
        // Keyed by the resource's number, with the table's first column as the value. The last row
        // wins if a number comes twice.
        for (int row = 0; row < features->GetRowCount(); ++row)
            numbers.features[features->GetIntData(row, 1)] = features->GetData(row, 0);
    }
    // The right side is evaluated before the new entry exists, so numbers start at 1 and follow
    // the names' order. A new property can shift those behind it; materials and the table of
    // properties agree because both use the numbers of the same run.
    for (const std::string& name : properties)
        numbers.properties[name] = static_cast<int>(numbers.properties.size()) + 1;
    return numbers;
}

/// `version` says which one of a resource: the packed one for clients, and the release that changed it for the packer.
template <class Version>
void WriteResourceTable(const std::vector<Resource>& resources, const std::string& path, Version version) {
    // `version` can be a field or a method of Resource, which is why it goes through std::invoke.
    // A resource whose file is still empty gets the size 0 and the sum "0". This happens to the
    // bundle of tables in the copy that it contains itself, as it can't hold its own sum.
    resource::ResInfoTable holder;
    holder.DefineColumns();
    for (const Resource& resource : resources)
        AddRow(*holder.Csv(), {std::to_string(resource.id), resource.name, std::to_string(resource.file.size()),
                               std::to_string(std::invoke(version, resource)), resource.folder,
                               resource::ResKindUtil::GetKindName(resource.kind), std::to_string(resource.extra),
                               resource.file.empty() ? "0" : core::Md5Util::GetBytesMd5(resource.file)});
    data::CsvFileUtil::SaveCsv(*holder.Csv(), path, true, false);
}

/// Which resources need which others.
void WriteRelationTable(const std::vector<Resource>& resources, const std::string& path) {
    // The columns are the id and list1 to list16. All needs go into list3, and the other lists
    // stay empty.
    constexpr int kColumns = 17, kNeeds = 3;  // the client puts all of a row's lists together
    std::vector<std::string> keys = {"id"};
    std::vector<core::CsvValueType> types = {core::CsvValueType::eTypeInt};
    while (keys.size() < kColumns) {
        keys.push_back("list" + std::to_string(keys.size()));
        types.push_back(core::CsvValueType::eTypeString);
    }
    CsvTable table;
    table.SetColumns(keys, keys, types);
    for (const Resource& resource : resources) {
        // A resource without needs has no row at all.
        if (resource.needs.empty()) continue;
        std::string needs;
        // The needs 12 and 40 become "12_40".
        for (int id : resource.needs) needs += (needs.empty() ? "" : "_") + std::to_string(id);
        std::vector<std::string> cells(kColumns);
        cells[0] = std::to_string(resource.id);
        cells[kNeeds] = needs;
        AddRow(table, cells);
    }
    data::CsvFileUtil::SaveCsv(table, path, true, false);
}

/// The tables in one file, with the numbers that materials have for the properties of shaders.
Bytes MakeTableBundle(const std::vector<std::string>& tables, const Numbers& numbers) {
    // A count, followed by each property's name and number.
    QelmarStream properties;
    properties.WriteInt(static_cast<int>(numbers.properties.size()));
    for (const auto& [name, number] : numbers.properties) {
        properties.WriteASCIIString(name);
        properties.WriteInt(number);
    }
    // The pack is taken apart to add one more entry: first its pool of strings, then the count of
    // tables, then the rest as it is. The reads have to follow this order, because GetPosition
    // marks where the untouched rest begins.
    QelmarStream packed(std::move(*PackTables(tables).DetachMemoryStream())), bundle;
    data::StringPool::Read(packed).Write(bundle);
    // One more than was packed, for the properties appended below: 40 tables become 41.
    bundle.WriteInt(packed.ReadInt() + 1);
    bundle.Write(packed.GetBytes().subspan(packed.GetPosition()));
    bundle.WriteString("shaderpropertyinfo");
    bundle.WriteSubStream(properties);
    return core::ZlibUtil::CompressBuffer(bundle.GetBytes());
}

/// What the release before had, by id: a version, and the name with the sum of what was in it.
using KnownFiles = std::map<int, std::pair<int, std::string>>;
// Without a file the result is empty, and each resource then counts as changed in the current
// release.
KnownFiles ReadResourceTable(const std::string& path) {
    KnownFiles files;
    if (!fs::exists(path)) return files;
    const auto table = data::CsvFileUtil::LoadCsv(path);
    // The text joined here must have the same form as the one that MakeResources compares it with:
    // folder, name and sum. A version that is no number becomes 0.
    for (int row = 0; row < table->GetRowCount(); ++row)
        files[table->GetIntData(row, 0)] = {
            engine::ParseNumber<int>(Cell(*table, row, "version")).value_or(0),
            Cell(*table, row, "url") + Cell(*table, row, "ResName") + Cell(*table, row, "MD5")};
    return files;
}

/// Other tables name resources by their numbers. A wrong one would stop the game, and not say where it stands.
void CheckNumbers(const Sources& sources, const std::map<int, ResType>& ids) {
    // Stands for "up to the last column"; the loop stops at the table's real width.
    constexpr int kLast = 1000;
    using enum ResType;
    // Each entry names a range of columns whose cells are numbers of resources, and the types that
    // may stand there. An empty set allows any type. The number 0 means none and is passed over.
    const struct {
        const char* table;
        int from, to;  ///< the columns
        std::set<ResType> kinds;
        bool isOptional = false;
    } kNumbers[] = {{"tables/game/uiinfo.csv", 1, 1, {eUIPanelResource, eEffect, eTex}},
                    {kFigureTable, 1, 1, {eModel, eEffect}},
                    {kClipTable, 0, 0, {eModel}},
                    {kClipTable, kFirstClip, kLast, {eAnim, eSprite}},
                    {"tables/client/cutsceneinfo.csv", 1, 1, {eCutScene}, true},
                    {kFeatureTable, 1, 1, {}, true}};
    for (const auto& [name, from, to, kinds, isOptional] : kNumbers) {
        if (isOptional && !fs::exists(sources.Path(name))) continue;
        const auto table = LoadTable(sources, name);
        for (int row = 0; row < table->GetRowCount(); ++row)
            for (int column = from; column <= std::min(to, table->GetColumnCount() - 1); ++column)
                if (const int id = table->GetIntData(row, column); id != 0) {
                    // Two different mistakes: a number that the list lacks, and one that belongs
                    // to a resource of the wrong type.
                    const auto found = ids.find(id);
                    if (found == ids.end())
                        ThrowInLine(name, kFirstLine + row, "resources.csv has no resource " + std::to_string(id));
                    if (!kinds.empty() && !kinds.contains(found->second))
                        ThrowInLine(name, kFirstLine + row,
                                    "the resource " + std::to_string(id) + " can't stand here: it is of the type " +
                                        resource::ResKindUtil::GetKindName(found->second));
                }
    }
    // What hangs on figures stands there as "AID504|DFTSYN".
    const auto figures = LoadTable(sources, kFigureTable);
    // Collects the figures' own numbers on the way, for the check of the points at the end.
    std::set<int> known;
    for (int row = 0; row < figures->GetRowCount(); ++row) {
        known.insert(figures->GetIntData(row, 0));
        // Such references may stand in any column, so every cell is looked at.
        for (int column = 0; column < figures->GetColumnCount(); ++column)
            if (const std::string cell = figures->GetData(row, column); cell.starts_with("AID")) {
                // In "AID504|DFTSYN" the bar is at 6, so three characters from 3 on give 504.
                // Without a bar the rest of the cell is taken. Text that isn't a number is left
                // alone, as is 0.
                const auto id = engine::ParseNumber<int>(cell.substr(3, cell.find('|') - 3));
                if (id && *id != 0 && !ids.contains(*id))
                    ThrowInLine(kFigureTable, kFirstLine + row, "resources.csv has no resource for " + cell);
            }
    }
    if (!fs::exists(sources.Path(kPointTable))) return;
    const auto points = LoadTable(sources, kPointTable);
    // Points name figures, not resources, and so are compared with the numbers gathered above.
    for (int row = 0; row < points->GetRowCount(); ++row)
        if (const int figure = points->GetIntData(row, 0); !known.contains(figure))
            ThrowInLine(kPointTable, kFirstLine + row,
                        std::string(kFigureTable) + " has no figure " + std::to_string(figure));
}

}  // namespace

std::vector<Resource> MakeResources(const Sources& sources, int release, const std::string& folder) {
    // Comes before any tree is made. The tables are checked next, ahead of everything that reads
    // them.
    RegisterTreeTypes();
    for (const char* tables : {"tables/client", "tables/game"})
        for (const std::string& name : sources.List(tables)) CheckTable(sources, name);
    CheckTable(sources, kList);
    const auto list = LoadTable(sources, kList);
    std::vector<Resource> resources;
    // The version starts as the current release, and goes back to an older one below if nothing
    // has changed. A type that isn't known becomes eUnDefine here and is reported in the next
    // loop, where the line is at hand.
    for (int row = 0; row < list->GetRowCount(); ++row)
        resources.push_back({.id = list->GetIntData(row, 0),
                             .name = Cell(*list, row, "name"),
                             .folder = Cell(*list, row, "folder"),
                             .kind = resource::ResKindUtil::GetKindByName(Cell(*list, row, "type"), false),
                             .source = Cell(*list, row, "source"),
                             .pack = Cell(*list, row, "pack"),
                             .version = release});
    // The number 1 is reserved, so a line of resources.csv that uses it is told that it is taken.
    std::map<int, ResType> ids = {{1, ResType::eResInfo}};  // the tables, see below
    std::set<std::pair<ResType, std::string>> names;
    // The line runs along with the resources, so line - kFirstLine is the row in the list. It must
    // go up at the end of each pass.
    for (int line = kFirstLine; const Resource& resource : resources) {
        if (!ids.emplace(resource.id, resource.kind).second)
            ThrowInLine(kList, line,
                        std::to_string(resource.id) + " is taken: " + resource.name + " needs another number");
        // Read again from the list, because the kind no longer tells what was written there.
        const std::string type = Cell(*list, line - kFirstLine, "type");
        if (resource.kind == ResType::eUnDefine) ThrowInLine(kList, line, "there is no type " + type);
        CheckNameInLine(kList, line, resource.name);
        if (!names.emplace(resource.kind, resource.name).second)
            ThrowInLine(kList, line, "there is another " + type + " " + resource.name + " above");
        // "town.map $small" is checked as "town.map". A source without " $" is checked whole. The
        // makers still get the full text.
        const std::string file = resource.source.substr(0, resource.source.find(" $"));  // some have settings
        if (file.empty()) ThrowInLine(kList, line, resource.name + " is made of nothing");
        if (!fs::exists(sources.Path(file))) ThrowInLine(kList, line, "there is no " + file + " for " + resource.name);
        ++line;
    }
    if (release > 1) CheckNumbers(sources, ids);  // some tables are newer than the first release
    // Follows the checks, so that each source it opens is known to exist.
    const Numbers numbers = ReadNumbers(sources, resources);
    const auto tableOf = [&](int each) { return folder + "/" + std::to_string(each) + "_resources.csv"; };
    const std::string staging = folder + "/tables";
    // For release 1 this looks for a table numbered 0 and, where there is none, starts from
    // nothing.
    const KnownFiles before = ReadResourceTable(tableOf(release - 1));
    for (Resource& resource : resources) {
        resource.file = Make({sources, numbers, resource.source, resource, staging});
        const auto known = before.find(resource.id);
        // Name and sum together: a resource that was moved or renamed counts as changed, even with
        // the same contents.
        const std::string file = resource.PackedName() + core::Md5Util::GetBytesMd5(resource.file);
        // The version is the release that last changed the file. If release 2 made it and it is
        // the same in release 5, the table of release 4 says 2, and 2 is carried on.
        if (known != before.end() && known->second.second == file) resource.version = known->second.first;
    }

    // Added after the loop, because no maker builds it. It isn't compared with the release before
    // and so always has the current version.
    resources.push_back(
        {.id = 1, .name = "resinfo", .folder = "bytes/", .kind = ResType::eResInfo, .version = release});
    std::vector<std::string> tables = {staging + "/resinfo.csv", staging + "/resourcereleaseship.csv"};
    // Written before the bundle is made, as it is a part of it. Clients get the packed version
    // here, while the packer's own table further down keeps the release.
    WriteResourceTable(resources, tables[0], &Resource::PackedVersion);
    WriteRelationTable(resources, tables[1]);
    // The staged paths come after the two generated tables, and all of them lie in the same
    // staging folder.
    for (std::string& path : StageTables(sources, "tables/client", staging)) tables.push_back(std::move(path));
    // back() is the entry added above; nothing may be appended in between.
    resources.back().file = MakeTableBundle(tables, numbers);
    // The bundle has taken in the staged tables by now, so the copies can go.
    fs::remove_all(staging);
    // Comes last, when the bundle's own size and sum are known, too. The next release reads this
    // table to tell what has changed.
    WriteResourceTable(resources, tableOf(release), &Resource::version);
    return resources;
}

}  // namespace sample
