/*
 * Builds figures out of boxes, drums and balls that hang on bones, and animation clips that move
 * those bones. Lines become a Figure with its bones and named pieces of surface, which is then
 * either written as a template or set up as live nodes. Both ways share the making of the skins,
 * where each corner follows a single bone. Clips are read by a second reader, which can look up
 * the bones of a figure to get their paths and places at rest; without sources it reads clips for
 * floating texts. Bones are kept with parents before children, and corners refer to them by index.
 */
#include "packer/Figures.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>

#include "core/animation/AnimRecords.h"
#include "core/stream/QelmarStream.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "object/floating/FlowEffects.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "resource/template/TemplateWriter.h"

namespace sample {
namespace {

using core::AnimClipData;
using core::AnimCurveData;
using engine::DataError;
using engine::Vector3;
using resource::TemplateWriter;

// ---- Shapes ----

struct FigureCorner {
    Vector3 position, normal;
};

// The first four lists run side by side, with one entry for each corner. `triangles` holds indices
// into them, three for each triangle.
struct FigurePiece {
    std::vector<Vector3> positions, normals;
    std::vector<engine::Color> colors;
    std::vector<int> bones, triangles;
};

/// A surface of rows and columns of corners.
struct FigurePatch {
    // The function is called after the one that made it has returned, so it must hold copies of
    // what it needs.
    int rows, columns;
    std::function<FigureCorner(int row, int column)> corner;
};

/// Tangents of 0 to 45 degrees: each side of a box has half of the rounding.
constexpr float kRounding[] = {1, 0.577f, 0.268f, 0};
constexpr int kSteps = static_cast<int>(std::size(kRounding));

/// From one end to the other, with the steps of the rounding at both.
std::vector<float> Across(float half, float round) {
    // For a half of 1 and a rounding of 0.2 this gives -1, -0.915, -0.854, -0.8 and the same four
    // mirrored, from 0.8 to 1. Without rounding the two ends are enough.
    if (round <= 0) return {-half, half};
    std::vector<float> places;
    for (float part : kRounding) places.push_back(-half + round - part * round);
    // Backwards through the steps, so that the places keep rising.
    for (int i = kSteps; i-- > 0;) places.push_back(half - round + kRounding[i] * round);
    return places;
}

// Makes six patches, one for each side. Neighbours repeat the corners along their common edge,
// each with normals of its own, so an unrounded box keeps sharp edges.
std::vector<FigurePatch> BoxPatches(Vector3 half, float round) {
    const float halves[] = {half.x, half.y, half.z};
    std::vector<FigurePatch> patches;
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.0f, 1.0f}) {
            // The two other axes: for x they are y and z, for z they are x and y.
            const int across = (axis + 1) % 3, along = (axis + 2) % 3;
            const std::vector<float> rows = Across(halves[across], round), columns = Across(halves[along], round);
            const auto corner = [=](int row, int column) {
                float point[3], inner[3];
                point[axis] = side * halves[axis];
                point[across] = rows[static_cast<std::size_t>(row)];
                point[along] = columns[static_cast<std::size_t>(column)];
                // The nearest point of a box that is smaller by the rounding on every side. The
                // rounding must not exceed any half, else the lower limit would be above the upper
                // one, which std::clamp doesn't allow; Patches checks that.
                for (int i = 0; i < 3; ++i) inner[i] = std::clamp(point[i], round - halves[i], halves[i] - round);
                Vector3 normal{point[0] - inner[0], point[1] - inner[1], point[2] - inner[2]};
                // Without rounding both points are the same and give no direction, so the side
                // itself sets it.
                if (round <= 0) (axis == 0 ? normal.x : axis == 1 ? normal.y : normal.z) = side;
                normal = normal.Normalized();
                // On the flat part this is the point itself. Near an edge it moves onto the arc:
                // with a rounding of 0.2, offsets of 0.2 and 0.115 from the inner point give a
                // normal at 30 degrees.
                return FigureCorner{Vector3{inner[0], inner[1], inner[2]} + normal * round, normal};
            };
            patches.push_back({static_cast<int>(rows.size()), static_cast<int>(columns.size()), corner});
        }
    return patches;
}

// One patch covers the whole drum: from the centre of the floor out to the edge, up the side and
// back to the centre of the lid.
FigurePatch DrumPatch(Vector3 half, float round) {
    struct Ring {
        // `inner` is 0 for the two centres and 1 for the rings around them.
        float inner, height, angle;  ///< of the normal, from below to above
    };
    std::vector<Ring> rings = {{0, -half.y, -90}};
    // Below, the normals go through -90, -60, -30 and 0 degrees, above through 0, 30, 60 and 90.
    // Without rounding the four rings of an end fall together, and the strips between them have no
    // area and are left out. Floor, side and lid then meet at a sharp edge.
    for (float end : {-1.0f, 1.0f})
        for (int i = 0; i < kSteps; ++i) {
            const float part = static_cast<float>(i) / (kSteps - 1);
            rings.push_back({1, end * (half.y - round), end < 0 ? part * 90 - 90 : part * 90});
        }
    rings.push_back({0, half.y, 90});
    constexpr int kSides = 20;
    // One column more than there are sides: the last repeats the first after a full turn and
    // closes the drum.
    return {static_cast<int>(rings.size()), kSides + 1, [=](int row, int column) {
                const Ring& ring = rings[static_cast<std::size_t>(row)];
                const float way = 2 * std::numbers::pi_v<float> * static_cast<float>(column) / kSides,
                            rise = ring.angle * engine::kDegToRad;
                const Vector3 normal{std::cos(way) * std::cos(rise), std::sin(rise), std::sin(way) * std::cos(rise)};
                if (ring.inner == 0) return FigureCorner{{0, ring.height, 0}, normal};
                // The rounding is added along the normal. At the topmost ring this lifts half.y -
                // round by the whole rounding to half.y, level with the centre.
                return FigureCorner{
                    Vector3{std::cos(way) * (half.x - round), ring.height, std::sin(way) * (half.z - round)} +
                        normal * round,
                    normal};
            }};
}

// Patches gives the plain surface about the origin, Place bends, turns and moves a corner of it,
// and AddTo puts the result into a piece.
struct FigureShape {
    std::string kind;
    Vector3 size{}, at{}, angles{};
    float round = 0, top = 1;
    engine::Color color = engine::kWhite;

    std::vector<FigurePatch> Patches() const {
        const Vector3 half = size * 0.5f;
        const float most = std::min({half.x, half.y, half.z});
        // Written this way round to refuse NaN too. Place divides by the size and its halves, and
        // relies on this check.
        if (!(most > 0)) throw DataError("a shape needs a size");
        if (round < 0 || round > most) throw DataError("it can be rounded by " + engine::ToText(most) + " at most");
        if (kind == "drum") return {DrumPatch(half, round)};
        // A ball is a box of half 1 that is rounded by 1, which is a sphere of radius 1. Place
        // stretches it to its size.
        return kind == "box" ? BoxPatches(half, round) : BoxPatches(engine::kOne, 1);
    }
    /// Where a corner lies, seen from the bone.
    FigureCorner Place(FigureCorner corner) const {
        // The order is fixed: stretch a ball, narrow towards the top, turn about the shape's own
        // centre, and move to `at`.
        const Vector3 half = size * 0.5f;
        if (kind == "ball") {
            corner.position = engine::Scale(corner.position, half);
            // Normals are divided where positions are multiplied, which keeps them upright on the
            // stretched surface. Their length is put right at the end.
            corner.normal = {corner.normal.x / half.x, corner.normal.y / half.y, corner.normal.z / half.z};
        }
        // The width is 1 at the bottom and `top` at the upper end. With a height of 2 and top=0.5
        // the slope is -0.25, and at the upper end 1 - 0.25 * 2 = 0.5. The lower limit keeps a
        // pointed shape with top=0 from dividing by 0.
        const float slope = (top - 1) / size.y, width = std::max(1 + slope * (corner.position.y + half.y), 0.001f);
        Vector3 &p = corner.position, &n = corner.normal;
        // Tilts the normal with the slope, so that sides which narrow look a little upwards. It
        // needs x and z from before the next line scales them.
        n = {n.x / width, n.y - slope * (p.x * n.x + p.z * n.z) / width, n.z / width};
        p.x *= width, p.z *= width;
        const auto turn = engine::Quaternion::Euler(angles);
        return {turn * p + at, (turn * n).Normalized()};
    }
    // Adds the corners first and then the triangles between them. With the joint added, all
    // corners of a piece are seen from the ground, whichever bone they hang on.
    void AddTo(FigurePiece& piece, int bone, Vector3 joint) const {
        for (const FigurePatch& patch : Patches()) {
            // The piece may hold other shapes and patches already, so indices count from here.
            const auto first = static_cast<int>(piece.positions.size());
            for (int row = 0; row < patch.rows; ++row)
                for (int column = 0; column < patch.columns; ++column) {
                    const FigureCorner corner = Place(patch.corner(row, column));
                    piece.positions.push_back(corner.position + joint);
                    piece.normals.push_back(corner.normal);
                    piece.colors.push_back(color);
                    piece.bones.push_back(bone);
                }
            for (int row = 1; row < patch.rows; ++row)
                for (int column = 1; column < patch.columns; ++column) {
                    // `end` is a corner and `above` the same column one row before. With 3 columns
                    // and first = 0, row 1 and column 1 give 4 and 1, and the triangles 0, 1, 4
                    // and 0, 4, 3.
                    const int end = first + row * patch.columns + column, above = end - patch.columns;
                    AddTriangle(piece, above - 1, above, end);
                    AddTriangle(piece, above - 1, end, end - 1);
                }
        }
    }
    /// With its front outside. Those without an area are left out.
    static void AddTriangle(FigurePiece& piece, int a, int b, int c) {
        const auto at = [&](int i) { return piece.positions[static_cast<std::size_t>(i)]; };
        // Its length is twice the area. Triangles without one come from rows that fall together,
        // as at the tip of a ball or with a rounding of half the size.
        const Vector3 front = engine::Cross(at(b) - at(a), at(c) - at(a));
        if (front.SqrMagnitude() < 1e-14f) return;
        const auto normal = [&](int i) { return piece.normals[static_cast<std::size_t>(i)]; };
        // If the front looks against the normals of its corners, swapping two of them turns it
        // round. So patches can list rows and columns in either direction.
        if (engine::Dot(front, normal(a) + normal(b) + normal(c)) < 0) std::swap(b, c);
        piece.triangles.insert(piece.triangles.end(), {a, b, c});
    }
};

// ---- Figures ----

struct FigureBone {
    // The path has the names from the first bone down, joined by slashes, and is what clips use to
    // find the bone. The parent is an index, and -1 for the first bone alone.
    std::string name, path;
    int parent = -1;
    Vector3 at{}, joint{};  ///< seen from the bone above, and from the ground
};

// Begins with one bone, to which everything belongs that stands below no other. Pieces are kept by
// name, and with `copies` above 0 they become one mesh without bones.
struct Figure {
    std::string material;
    int copies = 0;
    std::vector<FigureBone> bones = {{"bip001", "bip001"}};
    std::map<std::string, FigurePiece> pieces;

    // The answer points into `bones`: Wear takes its index from the address, and adding a bone may
    // make it invalid.
    const FigureBone& Bone(const std::string& name) const {
        const auto found = std::ranges::find(bones, name, &FigureBone::name);
        if (found == bones.end()) throw DataError("the figure has no bone " + name);
        return *found;
    }

    /// Clothes may lack some of the bones.
    void Wear(Figure clothes) {
        // The same bone can have another index in the clothes, so each corner's bone is found
        // again by name, and one that this figure lacks throws. Pieces of the same name are
        // replaced, others added. The material and the bones of the clothes are dropped, while
        // their corners stay where the clothes' own joints put them.
        for (auto& [name, piece] : clothes.pieces) {
            for (int& bone : piece.bones)
                bone = static_cast<int>(&Bone(clothes.bones[static_cast<std::size_t>(bone)].name) - bones.data());
            pieces[name] = std::move(piece);
        }
    }
};

// Reads lines into a Figure, with the bones above the current line as its only other state.
class FigureReader {
public:
    static Figure Read(std::string_view text) {
        FigureReader reader;
        ForEachLine(text, [&](Line& line) { reader.Add(line); });
        // Checked at the end, because the material may stand anywhere in the text.
        if (reader.figure_.material.empty()) throw DataError("it names no material");
        if (reader.figure_.pieces.empty()) throw DataError("there is no shape in it");
        return std::move(reader.figure_);
    }
    static Figure Read(const Sources& sources, const std::string& source) {
        return InSource(source, [&] { return Read(ReadFigure(sources, source)); });
    }

private:
    // Material and copies count for the whole figure, whatever their indent. Otherwise a line is a
    // shape if its word is one of three, and else a new bone.
    void Add(Line& line) {
        if (line.Word() == "material") {
            figure_.material = line.Name();
            return;
        }
        if (line.Word() == "copies") {
            figure_.copies = line.NumberedName();
            return;
        }
        // What is left in above_ are the bones that this line stands below. The last one is its
        // parent; if none is left, that is bone 0.
        StepBack(above_, line.Indent());
        const int above = above_.empty() ? 0 : above_.back().second;
        if (line.Word() == "box" || line.Word() == "drum" || line.Word() == "ball") return AddShape(line, above);
        // The size is the index that AddBone is about to fill, so this must come first.
        above_.emplace_back(line.Indent(), static_cast<int>(figure_.bones.size()));
        AddBone(line, above);
    }

    void AddBone(Line& line, int above) {
        const std::string& name = line.Word();
        const FigureBone& parent = figure_.bones[static_cast<std::size_t>(above)];
        if (std::ranges::find(figure_.bones, name, &FigureBone::name) != figure_.bones.end())
            throw DataError("there are two bones " + name);
        const Vector3 at = line.Triple("at", {});
        // A misspelt shape arrives here as a bone. Its `size` is then still unread and gives it
        // away.
        if (!line.Others().empty())
            throw DataError(name + " is a bone, which has no " + line.Others()[0].first + Only({"at"}) +
                            "; shapes are box, drum and ball");
        // Bones aren't turned at rest, so joints simply add up: 1 above the ground and 0.5 further
        // up make 1.5. The new bone is complete before the list grows, which may leave `parent`
        // pointing nowhere.
        figure_.bones.push_back({name, parent.path + "/" + name, above, at, parent.joint + at});
    }

    void AddShape(Line& line, int bone) {
        const FigureShape shape{.kind = line.Word(),
                                .size = line.Triple("size"),
                                .at = line.Triple("at", {}),
                                .angles = line.Triple("angles", {}),
                                .round = line.Number("round", 0),
                                .top = line.Number("top", 1),
                                .color = line.Color("color", engine::kWhite)};
        // The first shape with a name creates its piece and later ones add to it, even from other
        // bones. Without `in` it goes to "body".
        shape.AddTo(figure_.pieces[line.Text("in", "body")], bone, figure_.bones[static_cast<std::size_t>(bone)].joint);
    }

    Figure figure_;
    std::vector<std::pair<std::size_t, int>> above_;  ///< indents and bones, down to the latest one
};

// The caller has to destroy the mesh or pass it on.
engine::Mesh* MakeMesh(const std::string& name, const FigurePiece& piece) {
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->name = name;
    mesh->SetVertices(piece.positions);
    mesh->SetNormals(piece.normals);
    mesh->SetColors(piece.colors);
    mesh->SetTriangles(piece.triangles);
    return mesh;
}

/// A mesh that follows all bones of the figure.
engine::Mesh* MakeSkin(const Figure& figure, const std::string& name, const FigurePiece& piece) {
    engine::Mesh* mesh = MakeMesh(name, piece);
    std::vector<engine::BoneWeight> weights;
    // One bone with the whole weight: shapes move stiffly and don't bend at joints.
    for (int bone : piece.bones) weights.push_back({{bone}, {1}});
    mesh->SetBoneWeights(weights);
    std::vector<engine::Matrix4x4> poses;
    // Takes a corner from the ground to its bone. A shift is enough, as bones are unturned at
    // rest.
    for (const FigureBone& bone : figure.bones) poses.push_back(engine::Matrix4x4::Translate(-bone.joint));
    mesh->SetBindPoses(poses);
    return mesh;
}

engine::Bounds SkinBounds(const engine::Mesh& skin) {
    return {skin.bounds.center, skin.bounds.extents * 1.5f};  // arms reach out
}

void AddSkin(TemplateWriter& writer, int root, int material, const Figure& figure, const std::string& name,
             const FigurePiece& piece) {
    engine::Mesh* skin = MakeSkin(figure, name, piece);
    TemplateWriter::Renderer renderer{.kind = TemplateWriter::Renderer::eSkinnedMesh, .material = material};
    // The same order as in figure.bones, since the weights name bones by their index there.
    for (std::size_t i = 0; i < figure.bones.size(); ++i) renderer.bones.push_back(static_cast<int>(i));
    renderer.localBounds = SkinBounds(*skin);
    renderer.mesh = writer.AddMesh(*skin);
    writer.AddRenderer(writer.AddNode({.name = name, .parent = root}), renderer);
    // By now the template has the mesh and the bounds have been read, so it can go.
    engine::DestroyImmediate(skin);
}

/// The client knows the copies apart by their third texture coordinates.
void AddCopies(TemplateWriter& writer, int root, int material, const Figure& figure) {
    // Joins all pieces into one mesh, once for each copy, since a crowd is drawn without bones.
    // The colours stay with the corners.
    FigurePiece all;
    std::vector<engine::Vector2> numbers;
    for (int copy = 0; copy < figure.copies; ++copy)
        for (const auto& [name, piece] : figure.pieces) {
            // Triangles of a piece count from 0 and must be moved behind the corners that are
            // already there.
            const auto first = static_cast<int>(all.positions.size());
            all.positions.insert(all.positions.end(), piece.positions.begin(), piece.positions.end());
            all.normals.insert(all.normals.end(), piece.normals.begin(), piece.normals.end());
            all.colors.insert(all.colors.end(), piece.colors.begin(), piece.colors.end());
            for (int corner : piece.triangles) all.triangles.push_back(first + corner);
            // Only the new entries get the number of this copy; earlier ones stay as they are.
            numbers.resize(all.positions.size(), {static_cast<float>(copy), 0});
        }
    engine::Mesh* crowd = MakeMesh("copies", all);
    crowd->SetUV(2, numbers);
    writer.AddRenderer(root, {.mesh = writer.AddMesh(*crowd), .material = material});
    engine::DestroyImmediate(crowd);
}

// ---- Clips ----

struct ClipKey {
    // The values belong to the parts of a track: three for x, y and z, or four for a colour.
    float time = 0;
    std::vector<float> values;
};

/// Glides through the keys, and rests where it turns back.
std::vector<engine::Keyframe> Glide(const std::vector<ClipKey>& keys, std::size_t part, bool isLoop) {
    // Makes the curve for one part. A key between two others gets the mean slope across both:
    // values 0, 1, 3 at 0, 1, 2 give (1 + 2) / 2 = 1.5 in the middle. With 0, 1, 0 the steps have
    // different signs, and the tangent isn't set.
    std::vector<engine::Keyframe> frames;
    const std::size_t count = keys.size();
    for (std::size_t i = 0; i < count; ++i) {
        engine::Keyframe frame{keys[i].time, keys[i].values[part]};
        const bool isEnd = i == 0 || i + 1 == count;
        if (count > 2 && (!isEnd || isLoop)) {
            // In a loop the first and the last key are the same moment. So the neighbour before
            // the first is the last but one, and the one after the last is the second.
            const ClipKey &before = keys[i == 0 ? count - 2 : i - 1], &after = keys[i + 1 == count ? 1 : i + 1];
            const float in = frame.value - before.values[part], out = after.values[part] - frame.value;
            // Across the seam the way is the sum of both sides. With times 0, 1, 3, 4 the first
            // key has 1 - 0 before it and 4 - 3 behind it, which makes 2.
            const float way = i == 0           ? after.time - frame.time + keys.back().time - before.time
                              : i + 1 == count ? frame.time - before.time + after.time - keys[0].time
                                               : after.time - before.time;
            if (in * out > 0) frame.inTangent = frame.outTangent = (in + out) / way;
        }
        frames.push_back(frame);
    }
    return frames;
}

// Each character of `parts` makes a curve of its own, such as localPosition.x.
struct ClipTrack {
    const char *word, *property;
    const char* parts;
};
constexpr ClipTrack kBoneTracks[] = {
    {"at", "localPosition", "xyz"}, {"angles", "localEulerAngles", "xyz"}, {"scale", "localScale", "xyz"}};
// Floating texts use other property names, and have a colour but no angles.
constexpr ClipTrack kFloatTracks[] = {
    {"at", "m_LocalPosition", "xyz"}, {"scale", "m_LocalScale", "xyz"}, {"color", "material._Color", "rgba"}};

// Reads clips with their tracks below them. Tracks go to the latest clip, and the latest figure
// above them explains their bones. With a figure a line begins with the bone and then says what
// moves; without one it says that at once.
class ClipReader {
public:
    /// Without sources, clips are those of floating texts.
    static std::vector<AnimClipData> Read(std::string_view text, const Sources* sources) {
        ClipReader reader(sources);
        ForEachLine(text, [&](Line& line) { reader.Add(line); });
        return std::move(reader.clips_);
    }

private:
    explicit ClipReader(const Sources* sources) : sources_(sources) {}

    void Add(Line& line) {
        if (line.Indent() > 0) return AddTrack(line);
        if (line.Word() == "figure" && sources_) {
            // Holds for the tracks that follow, up to another such line.
            figure_ = FigureReader::Read(*sources_, line.Name());
            hasFigure_ = true;
        } else if (line.Word() == "clip") {
            // Names must differ, because MakeFigureClip picks a clip by its name.
            if (std::ranges::find(clips_, line.Name(), &AnimClipData::name) != clips_.end())
                throw DataError("there is another clip " + line.Name() + " above");
            AnimClipData& clip = clips_.emplace_back();
            clip.name = line.Name();
            clip.frameRate = 30;
            clip.legacy = true;
            clip.loop = line.Is("loop");
            clip.wrapMode = clip.loop ? engine::MotionWrap::Loop : engine::MotionWrap::Once;
        } else {
            throw DataError("there is no " + line.Word() + " here" + Only({"clip", "figure"}));
        }
    }

    void AddTrack(Line& line) {
        if (clips_.empty()) throw DataError("this belongs to no clip");
        AnimCurveData curve;
        Vector3 rest;
        const std::string& word = hasFigure_ ? line.Name(0, "at, angles or scale") : line.Word();
        if (sources_) {
            curve.typeName = "Transform";
            curve.targetKind = core::AnimTargetKind::eTransform;
        }
        if (hasFigure_) {
            const FigureBone& bone = figure_.Bone(line.Word());
            curve.path = bone.path;
            // Places are written relative to where the bone rests, so 0,0,0 leaves it there.
            // Angles and sizes are taken as they stand.
            if (word == "at") rest = bone.at;
        }
        const std::span<const ClipTrack> tracks = sources_ ? std::span<const ClipTrack>(kBoneTracks) : kFloatTracks;
        const auto track = std::ranges::find(tracks, word, &ClipTrack::word);
        if (track == tracks.end()) {
            std::set<std::string> known;
            for (const ClipTrack& each : tracks) known.insert(each.word);
            throw DataError("nothing has " + word + Only(known));
        }

        const std::vector<ClipKey> keys = ReadKeys(line, word == "color");
        // The fourth is for the alpha of a colour, which has no rest.
        const float rests[] = {rest.x, rest.y, rest.z, 0};
        for (std::size_t part = 0; track->parts[part]; ++part) {
            curve.propertyName = std::string(track->property) + "." + track->parts[part];
            curve.keys = Glide(keys, part, clips_.back().loop);
            // Added after Glide, which is harmless: moving all values by the same amount changes
            // no slope.
            for (engine::Keyframe& key : curve.keys) key.value += rests[part];
            clips_.back().curves.push_back(curve);
        }
    }

    // Here the names of the settings are the times, as in 0=0,0,0 0.5=0,1,0.
    static std::vector<ClipKey> ReadKeys(Line& line, bool areColors) {
        std::vector<ClipKey> keys;
        for (const auto& [time, value] : line.Others()) {
            ClipKey& key = keys.emplace_back(ClipKey{ReadSeconds(time), {}});
            if (areColors) {
                const engine::Color color = line.Color(time);
                key.values = {color.r, color.g, color.b, color.a};
            } else {
                key.values = line.Numbers(time, 3, 3);
            }
            // Glide divides by the time between keys, so equal times must not pass.
            if (keys.size() > 1 && !(key.time > keys[keys.size() - 2].time)) throw DataError("the times don't rise");
        }
        // Callers take the first and last key without asking.
        if (keys.empty()) throw DataError("there are no values");
        return keys;
    }

    // Null for floating texts, which then can't name a figure.
    const Sources* sources_;
    Figure figure_;
    bool hasFigure_ = false;
    std::vector<AnimClipData> clips_;
};

}  // namespace

// The source is itself a line: first the name of the text, then settings that replace lines in it.
// The result is the text with those lines exchanged.
std::string ReadFigure(const Sources& sources, const std::string& source) {
    Line given(source);
    // With a line break in front the first line can be found like the others, and the search
    // backwards below surely meets one. It is cut off again at the end.
    std::string text = "\n" + sources.ReadText(given.Word());
    for (const auto& [name, value] : given.Others()) {
        std::size_t start = text.find(name);
        // A hit counts if only spaces stand before it on its line and a space or tab follows at
        // once. For `skin`, "  skin = 1" fits but "skinny = 1" and "my skin" don't.
        while (start != text.npos && (text[text.find_last_not_of(' ', start - 1)] != '\n' ||
                                      text.find_first_of(" \t", start) != start + name.size()))
            start = text.find(name, start + 1);
        if (start == text.npos) throw DataError("nothing is known as " + name);
        // Replaces up to the end of the line. In a last line without a break the count becomes
        // huge, and replace stops at the end of the text.
        text.replace(start, text.find('\n', start) - start, name + " = " + given.Text(name));
    }
    given.CheckAllUsed();
    return text.substr(1);
}

// Writes the figure as a template and adds its material to `needs`. Copies leave early, with one
// mesh at the root and neither bones nor animation.
core::Bytes MakeFigure(std::string_view text, const std::string& name, const Numbers& numbers,
                       std::vector<int>& needs) {
    const Figure figure = FigureReader::Read(text);
    const int material = numbers.Resource(resource::ResType::eMaterial, figure.material);
    needs.push_back(material);
    TemplateWriter writer;
    const int root = writer.AddNode({.name = name});
    if (figure.copies > 0) {
        AddCopies(writer, root, material, figure);
        return writer.Write();
    }
    // The first bone gets a node here; SetBones below describes the whole skeleton by names,
    // parents and places.
    writer.AddNode({.name = figure.bones[0].name, .parent = root});
    std::vector<resource::BoneData> bones(figure.bones.size());
    for (std::size_t i = 0; i < bones.size(); ++i) {
        bones[i].name = figure.bones[i].name;
        bones[i].parent = figure.bones[i].parent;
        bones[i].position = figure.bones[i].at;
    }
    writer.SetBones(bones);
    for (const auto& [piece, shapes] : figure.pieces) AddSkin(writer, root, material, figure, piece, shapes);
    writer.AddAnimation(root, false, std::vector<int>());
    return writer.Write();
}

// Sets the figure up as live nodes below the given one. Returns the material and the meshes that
// it made, but not the nodes, which hang below `node`.
std::vector<engine::Handle<engine::Object>> BuildFigure(engine::Node& node, const Sources& sources,
                                                        const std::string& source, const std::string& clothes) {
    Figure figure = FigureReader::Read(sources, source);
    // Clothes are put on before skins are made, so a replaced piece is never built.
    if (!clothes.empty()) InSource(clothes, [&] { figure.Wear(FigureReader::Read(sources, clothes)); });
    const auto add = [](engine::Transform& parent, const std::string& name) -> engine::Transform& {
        auto* made = engine::Create<engine::Node>(name);
        made->GetTransform().SetParent(&parent, false);
        made->layer = parent.GetNode().layer;
        return made->GetTransform();
    };
    std::vector<engine::Handle<engine::Transform>> bones;
    for (const FigureBone& bone : figure.bones) {
        // Parents stand before their children in the list, so the one that is needed exists
        // already.
        engine::Transform& parent =
            bone.parent < 0 ? node.GetTransform() : *bones[static_cast<std::size_t>(bone.parent)];
        bones.push_back(&add(parent, bone.name));
        bones.back()->SetLocalPosition(bone.at);
    }
    auto* material = engine::Create<engine::Material>();
    material->name = figure.material;
    std::vector<engine::Handle<engine::Object>> made = {material};
    for (const auto& [name, piece] : figure.pieces) {
        engine::Mesh* skin = MakeSkin(figure, name, piece);
        made.push_back(skin);
        auto* renderer = add(node.GetTransform(), name).GetNode().AddComponent<engine::SkinnedMeshRenderer>();
        renderer->SetSharedMesh(skin);
        renderer->SetSharedMaterial(material);
        // All bones in the order of the figure, even if a piece uses few, because the weights hold
        // indices into this list.
        renderer->SetBones(bones);
        renderer->rootBone = bones[0];
        renderer->SetLocalBounds(SkinBounds(*skin));
    }
    return made;
}

std::vector<AnimClipData> ReadClips(const Sources& sources, std::string_view text) {
    return ClipReader::Read(text, &sources);
}

// Picks the first clip whose name, after an underscore, ends the name of the resource: `walk` fits
// "hero_walk". As it would fit "hero_fast_walk" too, a clip `fast_walk` must stand above it.
FigureClip MakeFigureClip(const Sources& sources, std::string_view text, const std::string& resource,
                          const Numbers& numbers) {
    for (const AnimClipData& clip : ClipReader::Read(text, &sources)) {
        if (!resource.ends_with("_" + clip.name)) continue;
        const auto animation = numbers.animations.find(clip.name);
        if (animation == numbers.animations.end()) throw DataError("the table has no animation " + clip.name);
        // The clip lasts as long as its longest curve, in whole milliseconds: 1.25 seconds give
        // 1250. ReadKeys leaves no curve without a key, so back() is allowed.
        float end = 0;
        for (const AnimCurveData& curve : clip.curves) end = std::max(end, curve.keys.back().time);
        core::QelmarStream stream;
        clip.Write(stream);
        const auto bytes = stream.GetBytes();
        return {{bytes.begin(), bytes.end()}, animation->second, static_cast<int>(std::lround(end * 1000))};
    }
    throw DataError("it has no clip for " + resource);
}

core::Bytes MakeFloatingClips(std::string_view text) {
    object::FlowEffectData data;
    // Without sources the reader takes the tracks for floating texts and refuses `figure`. The
    // clips are its own result, so they can be moved out.
    for (AnimClipData& clip : ClipReader::Read(text, nullptr))
        data.clips.push_back(std::make_shared<AnimClipData>(std::move(clip)));
    core::QelmarStream stream;
    data.Write(stream);
    const auto bytes = stream.GetBytes();
    return {bytes.begin(), bytes.end()};
}

}  // namespace sample
