/*
 * Reads an effect merged into parts, keeps a value per instance for each shader array, and moves
 * those values by animation clips. Read must build the parts first, because clip targets and
 * instance records are checked against their instance counts. The setters of Part store a value
 * and mark its array in changed. ApplyToMaterials gives a material the full set and clears the
 * marks; UpdateAt then lets the clips write and sends just the marked arrays. Parts and materials
 * are matched by index.
 */
#include "data/types/MergedEffectData.h"

#include <algorithm>
#include <array>
#include <bitset>

#include "core/enums/ObjectTypes.h"
#include "core/log/Errors.h"
#include "core/stream/QelmarStream.h"
#include "data/types/MaterialKindUtil.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "engine/motion/Curve.h"
#include "engine/strings/Convert.h"

namespace data {

using core::AnimPropertyType;
using core::QelmarStream;
using engine::Vector4;

namespace {

/// The shader's arrays, with a value for each instance.
enum Array {
    // The order matters in three ways: PropertyOf's table follows it, the vector arrays come first
    // so that their number is also their index in Part::vectors, and the three transRow entries
    // must stay adjacent because SetRows counts up from transRow0.
    tintColors,
    uvFrames1,
    uvFrames2,
    scrolls,
    transRow0,
    transRow1,
    transRow2,
    uvTransform1,
    uvTransform2,
    texSampleMode,
    kVectorArrays,
    multiplierArray = kVectorArrays,  ///< the only one of plain numbers
    kArrays
};

// ofSecondLayer keeps an array out of the full upload for parts that have just one layer.
struct ArrayProperty {
    engine::PropertyId id;
    bool ofSecondLayer = false;
};

const ArrayProperty& PropertyOf(int array) {
    // Built once and indexed by Array, so a new array needs its entry here at the same position.
    static const ArrayProperty properties[kArrays] = {{"_TintColorArr"},    {"_UVFrame1"},      {"_UVFrame2", true},
                                                      {"_ScrollArr", true}, {"_TransRow0"},     {"_TransRow1"},
                                                      {"_TransRow2"},       {"_UVTransform1"},  {"_UVTransform2", true},
                                                      {"_TexSampleMode"},   {"_MMultiplierArr"}};
    return properties[array];
}

/// The upper three rows of a matrix.
using Rows = std::array<Vector4, 3>;

Rows ReadMatrix(QelmarStream& stream) {
    engine::Matrix4x4 matrix;
    // The stream gives the matrix column by column, and m is filled the same way: column 2 goes to
    // m[8] through m[11]. The fourth row is read too but not passed on.
    for (int column = 0; column < 4; ++column) {
        const Vector4 values = stream.ReadVector4();
        std::copy_n(&values.x, 4, matrix.m + 4 * column);
    }
    return {matrix.Row(0), matrix.Row(1), matrix.Row(2)};
}

/// The content tools count 31 frames for each whole second, of which the last is never shown.
std::int64_t FrameAt(float time) {
    // At 2.11 seconds this is 31 * 2 + 3 = 65, as 0.11 / 0.0333 is about 3.3. The sum is 64 bits
    // wide because 31 times a large 32-bit second count would overflow.
    const auto seconds = engine::Saturate<std::int32_t>(time);
    return std::int64_t{31} * seconds + engine::Saturate<std::int32_t>((time - seconds) / 0.033333331f);
}

}  // namespace

// The values of one part as they should stand in its material. The setters don't check the
// instance; callers pass one already checked against instanceCount.
struct MergedEffectData::Part {
    int instanceCount = 0;
    bool hasSecondLayer = false;
    // Starts high because ReadInstances lowers it to the smallest queue among the instances.
    int renderQueue = 6000;
    std::array<std::vector<Vector4>, kVectorArrays> vectors;
    // The shader gets just the product, multipliers. Both factors are kept because a curve
    // animates one of them and needs the other unchanged.
    std::vector<float> colorScales, visibilities, multipliers;
    std::bitset<kArrays> changed;  ///< since the material got them

    // Sizes the second layer's arrays for every part, so that SetVector can index any array
    // without asking about layers.
    void Allocate() {
        const auto count = static_cast<std::size_t>(instanceCount);
        for (std::vector<Vector4>& values : vectors) values.resize(count);
        for (std::vector<float>* values : {&colorScales, &visibilities, &multipliers}) values->resize(count);
    }
    void SetVector(int array, std::size_t instance, Vector4 value) {
        vectors[static_cast<std::size_t>(array)][instance] = value;
        changed.set(static_cast<std::size_t>(array));
    }
    void SetRows(std::size_t instance, const Rows& rows) {
        for (int i = 0; i < 3; ++i) SetVector(transRow0 + i, instance, rows[static_cast<std::size_t>(i)]);
    }
    // With colour scale 0.5, visibility 0 gives the multiplier 0, and a later visibility of 1
    // brings back 0.5 from the stored factor.
    void SetBrightness(std::size_t instance, float colorScale, float visibility) {
        colorScales[instance] = colorScale;
        visibilities[instance] = visibility;
        multipliers[instance] = colorScale * visibility;
        changed.set(multiplierArray);
    }
    void GiveTo(engine::Material& material, int array) const {
        if (array == multiplierArray)
            material.SetFloatArray(PropertyOf(array).id, multipliers);
        else
            material.SetVectorArray(PropertyOf(array).id, vectors[static_cast<std::size_t>(array)]);
    }
};

// Indices into parts_ and into that part's arrays. ReadTarget has checked both, so they are used
// without another test.
struct MergedEffectData::Target {
    std::size_t part, instance;
};

// Curves set single properties and are grouped by their position in the list; matrix tracks
// replace an instance's three transform rows, one entry per frame.
struct MergedEffectData::MergedAnimClip {
    /// Without targets it was refused, and only keeps its place.
    struct MergedPropertyCurve {
        AnimPropertyType propertyKind = AnimPropertyType::eUnKnow;
        engine::Curve curve;
        std::vector<Target> targets;
    };
    struct MergedMatrixTrack {
        std::vector<Rows> frames;
        std::vector<Target> targets;
    };
    engine::MotionWrap wrapMode;
    // Taken from the first matrix track, and used as the loop length for all of them.
    int frameCount = 0;
    std::vector<MergedPropertyCurve> curves;
    std::vector<MergedMatrixTrack> matrixTracks;
};

// Constructor and destructor stand here because the vectors' element types are complete only in
// this file.
MergedEffectData::MergedEffectData() = default;
MergedEffectData::~MergedEffectData() = default;

int MergedEffectData::partCount() const {
    return static_cast<int>(parts_.size());
}

void MergedEffectData::Destory() {
    // Only changes the wording of the error in ApplyToMaterials; it is the empty parts_ that makes
    // it return false.
    destroyed_ = true;
    parts_.clear();
    clips_.clear();
}

void MergedEffectData::Read(QelmarStream& stream) {
    // Without clearing, a second Read would append its parts, and the part numbers in the stream
    // would point at the old ones.
    parts_.clear();
    clips_.clear();
    destroyed_ = false;
    ReadParts(stream);
    ReadInstances(stream);
    ReadTextureFrames(stream);
}

void MergedEffectData::ReadParts(QelmarStream& stream) {
    const int partCount = stream.ReadInt();
    for (int i = 0; i < partCount; ++i) {
        SetName(stream.ReadString());
        Part& part = parts_.emplace_back();
        part.instanceCount = stream.ReadInt();
        // The kind itself isn't kept. Whether it has a second layer decides how many fields
        // ReadInstances and ReadTextureFrames take from the stream for each instance.
        part.hasSecondLayer = MaterialKindUtil::HasSecondLayer(stream.ReadInt());
    }
    const bool animated = stream.ReadBool();

    // Each instance has a record further on.
    std::size_t room = stream.GetRemaining();
    // All parts draw on the same room: with 100 left, counts of 60 and 50 fail at the second,
    // which finds 40. This runs before Allocate so that a broken count throws instead of asking
    // for huge arrays.
    for (Part& part : parts_) {
        if (part.instanceCount < 0 || std::cmp_greater(part.instanceCount, room))
            throw core::OutOfRangeError("instance count");
        room -= static_cast<std::size_t>(part.instanceCount);
    }
    for (Part& part : parts_) part.Allocate();

    // The clip count is in the stream only for an animated effect, so it must not be read
    // otherwise.
    const int clipCount = animated ? stream.ReadInt() : 0;
    for (int i = 0; i < clipCount; ++i) ReadClip(stream);
}

MergedEffectData::Target MergedEffectData::ReadTarget(QelmarStream& stream) const {
    // Declarators are evaluated from left to right, so the part is read before the instance. The
    // part must also be checked first, since its instance count is looked up next.
    const int part = stream.ReadInt(), instance = stream.ReadInt();
    if (part < 0 || part >= partCount() || instance < 0 ||
        instance >= parts_[static_cast<std::size_t>(part)].instanceCount)
        throw core::OutOfRangeError("merged instance");
    return {static_cast<std::size_t>(part), static_cast<std::size_t>(instance)};
}

std::vector<MergedEffectData::Target> MergedEffectData::ReadTargets(QelmarStream& stream) const {
    std::vector<Target> targets;
    const int count = stream.ReadInt();
    // A negative count gives no targets, just as zero does.
    for (int i = 0; i < count; ++i) targets.push_back(ReadTarget(stream));
    return targets;
}

void MergedEffectData::ReadClip(QelmarStream& stream) {
    MergedAnimClip& clip = clips_.emplace_back();
    clip.wrapMode = static_cast<engine::MotionWrap>(stream.ReadInt());
    const int curveCount = stream.ReadInt();
    for (int i = 0; i < curveCount; ++i) {
        MergedAnimClip::MergedPropertyCurve curve;
        curve.propertyKind = static_cast<AnimPropertyType>(stream.ReadInt());
        // Two numbers without use here, read to reach the key count.
        stream.ReadInt();
        stream.ReadInt();
        std::vector<engine::Keyframe> keys;
        const int keyCount = stream.ReadInt();
        for (int k = 0; k < keyCount; ++k) {
            const Vector4 key = stream.ReadVector4();
            keys.push_back({.time = key.x, .value = key.y, .inTangent = key.z, .outTangent = key.w});
        }
        curve.curve.SetKeys(std::move(keys));
        // Set on both ends, so that times before the first and after the last key follow the
        // clip's mode.
        curve.curve.preWrapMode = curve.curve.postWrapMode = clip.wrapMode;
        curve.targets = ReadTargets(stream);
        // A curve without targets is emptied but still added, because MoveCurves finds the
        // channels of a vector by their position in the list. Its kind falls back to eUnKnow, over
        // which MoveCurves steps.
        if (curve.targets.empty()) {
            engine::Log::Error("找不到动kq画的目标合并物体！数据错误");
            curve = {};
        }
        clip.curves.push_back(std::move(curve));
    }

    // The flag tells whether a track count follows at all.
    const int trackCount = stream.ReadBool() ? stream.ReadInt() : 0;
    for (int i = 0; i < trackCount; ++i) {
        MergedAnimClip::MergedMatrixTrack track;
        const int frameCount = stream.ReadInt();
        if (i == 0) clip.frameCount = frameCount;
        // The frames are read even if the track turns out to have no targets, or the stream would
        // lose its place. Such a track stays in the list and moves nothing.
        for (int frame = 0; frame < frameCount; ++frame) track.frames.push_back(ReadMatrix(stream));
        track.targets = ReadTargets(stream);
        if (track.targets.empty()) engine::Log::Error("找不到动画kq的目标合并物体！数据kq错误");
        clip.matrixTracks.push_back(std::move(track));
    }
}

void MergedEffectData::ReadInstances(QelmarStream& stream) {
    // The tag separates the clips from the instance records and is compared exactly as spelled
    // here. A mismatch stops before values are taken from the wrong place.
    if (stream.ReadString() != "Tranform") throw engine::DataError("wrong data");
    const int count = stream.ReadInt();
    for (int i = 0; i < count; ++i) {
        const Target target = ReadTarget(stream);
        Part& part = parts_[target.part];
        part.SetRows(target.instance, ReadMatrix(stream));
        part.SetVector(uvFrames1, target.instance, stream.ReadVector4());
        part.SetVector(tintColors, target.instance, stream.ReadVector4());
        // Read into variables first: as two arguments of one call, their order would be
        // unspecified and they could swap.
        const float colorScale = stream.ReadFloat(), visibility = stream.ReadFloat();
        part.SetBrightness(target.instance, colorScale, visibility);
        // The part is drawn with one material, so the lowest queue counts: 3100 and 3050 give
        // 3050.
        part.renderQueue = std::min(part.renderQueue, stream.ReadInt());
        // Without a second layer the record ends here, and the stream already stands at the next
        // one.
        if (!part.hasSecondLayer) continue;
        part.SetVector(scrolls, target.instance, stream.ReadVector4());
        part.SetVector(uvFrames2, target.instance, stream.ReadVector4());
    }
}

void MergedEffectData::ReadTextureFrames(QelmarStream& stream) {
    const int groupCount = stream.ReadInt();
    for (int group = 0; group < groupCount; ++group) {
        const int index = stream.ReadInt(), count = stream.ReadInt();
        // These records name no instance; they apply to instances 0 up to count - 1, so count must
        // not exceed the part's. A negative count reads nothing.
        if (index < 0 || index >= partCount() || count > parts_[static_cast<std::size_t>(index)].instanceCount)
            throw core::OutOfRangeError("texture frames");
        Part& part = parts_[static_cast<std::size_t>(index)];
        for (int i = 0; i < count; ++i) {
            const auto instance = static_cast<std::size_t>(i);
            // Takes the layer's transform, then its mode, from the stream, so the first layer must
            // be read before the second.
            auto readLayer = [&](Array transform) {
                part.SetVector(transform, instance, stream.ReadVector4());
                return static_cast<float>(stream.ReadInt());
            };
            const float mode1 = readLayer(uvTransform1);
            // Each layer gets a pair of weights, x and y for the first, z and w for the second.
            // Modes 1 and 0 give (0, 1, 1, 0); without a second layer z and w stay 0.
            Vector4 modes{1 - mode1, mode1, 0, 0};
            if (part.hasSecondLayer) {
                const float mode2 = readLayer(uvTransform2);
                modes.z = 1 - mode2, modes.w = mode2;
            }
            part.SetVector(texSampleMode, instance, modes);
        }
    }
}

bool MergedEffectData::ApplyToMaterials(Materials materials) {
    if (parts_.empty()) {
        engine::Log::Error(std::string("资源是kq否已被销毁:") + (destroyed_ ? "True" : "False") +
                           ",资源已被释放kq但仍再次播放特效,资源引用计数kq有问题,请忽略下一条报错");
        return false;
    }
    // Surplus parts or materials are left out. A null material ends the call with false, after
    // those before it have already been set.
    for (std::size_t i = 0; i < std::min(parts_.size(), materials.size()); ++i) {
        engine::Material* material = materials[i].Get();
        if (!material) return false;
        Part& part = parts_[i];
        // Ignores the marks, because this material may never have had the values.
        for (int array = 0; array < kArrays; ++array)
            if (part.hasSecondLayer || !PropertyOf(array).ofSecondLayer) part.GiveTo(*material, array);
        part.changed.reset();
        // Raises the queue to at least 3000: 2500 becomes 3000, while 3100 stays.
        part.renderQueue = std::max(3000, part.renderQueue);
        material->SetRenderQueue(part.renderQueue);
    }
    // Comes last, so that the animations' first values replace the resting ones just given.
    UpdateAt(0, materials);
    return true;
}

void MergedEffectData::UpdateAt(float time, Materials materials) {
    if (clips_.empty()) return;
    // All clips play at the same time, and where two write the same value the later one wins.
    // Uploading waits until all have run, so an array is sent once however many clips touched it.
    for (const MergedAnimClip& clip : clips_) {
        MoveCurves(clip, time);
        MoveMatrices(clip, time);
    }
    for (std::size_t i = 0; i < std::min(parts_.size(), materials.size()); ++i) {
        engine::Material* material = materials[i].Get();
        // The part keeps its marks, so its values go out once the material is there.
        if (!material) continue;
        Part& part = parts_[i];
        for (int array = 0; array < kArrays; ++array)
            if (part.changed[static_cast<std::size_t>(array)]) part.GiveTo(*material, array);
        part.changed.reset();
    }
}

void MergedEffectData::MoveCurves(const MergedAnimClip& clip, float time) {
    for (std::size_t i = 0; i < clip.curves.size(); ++i) {
        const MergedAnimClip::MergedPropertyCurve* curve = &clip.curves[i];
        const AnimPropertyType kind = curve->propertyKind;
        Array array;
        switch (kind) {
            case AnimPropertyType::eScale:
            case AnimPropertyType::eRotate:
            case AnimPropertyType::eTransform:
                // The three axes are skipped together: 2 here and 1 by the loop, which this
                // continue goes on to. MoveMatrices is what writes the transform rows.
                i += 2;
                continue;
            case AnimPropertyType::eVisible:
            case AnimPropertyType::eColorScale:
                // Evaluated once for all targets. Only the factor the curve animates changes; the
                // other is passed back as stored.
                for (const float value = curve->curve.Evaluate(time); const Target& target : curve->targets) {
                    Part& part = parts_[target.part];
                    if (kind == AnimPropertyType::eVisible)
                        part.SetBrightness(target.instance, part.colorScales[target.instance], value);
                    else
                        part.SetBrightness(target.instance, value, part.visibilities[target.instance]);
                }
                continue;
            case AnimPropertyType::eColor:
                array = tintColors;
                break;
            case AnimPropertyType::eUV:
                array = uvFrames1;
                break;
            case AnimPropertyType::eUV2:
                array = uvFrames2;
                break;
            case AnimPropertyType::eUVSpeed:
                array = scrolls;
                break;
            default:
                continue;
        }
        // Four curves make a vector. Where the clip ends before, its last one stands for the rest.
        float channels[4];
        // With 7 curves and i at 5, the channels come from curves 5, 6, 6 and 6.
        for (std::size_t channel = 0; channel < 4; ++channel) {
            curve = &clip.curves[std::min(i + channel, clip.curves.size() - 1)];
            channels[channel] = curve->curve.Evaluate(time);
        }
        // curve now points to the one used for the last channel, so its targets, not those of the
        // first, receive the vector.
        for (const Target& target : curve->targets)
            parts_[target.part].SetVector(array, target.instance, {channels[0], channels[1], channels[2], channels[3]});
        // With the loop's own step this makes four, the next group's first curve.
        i += 3;
    }
}

void MergedEffectData::MoveMatrices(const MergedAnimClip& clip, float time) {
    std::int64_t frame = FrameAt(time);
    // With 40 frames, frame 65 becomes 25. The test for more than 0 also prevents a division by
    // zero.
    if (clip.frameCount > 0 && clip.wrapMode == engine::MotionWrap::Loop) frame %= clip.frameCount;
    for (const MergedAnimClip::MergedMatrixTrack& track : clip.matrixTracks) {
        // Before the start or past a track's own end nothing is written, so the instances keep the
        // rows they had. Tracks can differ in length, hence the test for each.
        if (frame < 0 || std::cmp_greater_equal(frame, track.frames.size())) continue;
        for (const Target& target : track.targets)
            parts_[target.part].SetRows(target.instance, track.frames[static_cast<std::size_t>(frame)]);
    }
}

}  // namespace data
