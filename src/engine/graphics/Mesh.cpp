/*
 * Keeps a mesh's lists in client memory and brings them to the graphics memory when the mesh is
 * bound for drawing. The setters compare, store and set a bit in changed_; Bind then calls Build,
 * which checks the triangles with LoadTriangles and hands over the marked lists with LoadLists.
 * Once the client's copy is dropped, the buffers alone hold the data, and Set ignores new values
 * until Clear. Buffers belong to one context; in a new one Bind starts again from the lists.
 */
#include "engine/graphics/Mesh.h"

#include <algorithm>
#include <array>
#include <cstring>

#include <GLES3/gl3.h>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/window/Window.h"

namespace engine {

ENGINE_DEFINE(Mesh, Object, "Mesh") {}

struct Mesh::Buffers {
    Buffers() {
        glGenVertexArrays(1, &array);
        glGenBuffers(kListCount, lists.data());
        glGenBuffers(1, &indices);
    }
    ~Buffers() {
        // The names died with their context. In a newer one the same numbers may belong to other
        // objects, which would be deleted here.
        if (context != Window::Context()) return;
        glDeleteVertexArrays(1, &array);
        glDeleteBuffers(kListCount, lists.data());
        glDeleteBuffers(1, &indices);
    }
    Buffers(const Buffers&) = delete;

    unsigned array = 0, indices = 0;
    std::array<unsigned, kListCount> lists{};
    int indexCount = 0;
    const int context = Window::Context();
};

Mesh* Mesh::Copy() const {
    Mesh* copy = Create<Mesh>();
    copy->name = name;
    copy->lists_ = lists_;
    copy->vertexCount_ = vertexCount_;
    copy->bounds = bounds;
    // With its lists dropped a mesh can't build buffers again, so the copy has to share these.
    // Otherwise the copy has the lists and builds its own.
    if (dropped_) copy->buffers_ = buffers_;
    copy->dropped_ = dropped_;
    return copy;
}

namespace {

template <class T>
bool IsSame(const T* now, std::span<const T> values) {
    // Compares bytes, not numbers: 0 and -0 count as different, which costs no more than another
    // upload. The test for empty comes first so that memcmp isn't given a null pointer.
    return values.empty() || std::memcmp(now, values.data(), values.size_bytes()) == 0;
}

}  // namespace

template <class T>
void Mesh::Set(List which, std::vector<T>& list, std::span<const T> values) {
    if (dropped_) return;
    if (list.size() == values.size() && IsSame(list.data(), values)) return;
    list.assign(values.begin(), values.end());
    // kOthers is bit 8, past the eight vertex lists. LoadLists has nothing to load for it, but it
    // makes changed_ nonzero, so that Bind calls Build.
    changed_ |= 1u << which;
}

template <class T>
void Mesh::Write(List which, std::vector<T>& list, std::size_t first, std::span<const T> values) {
    // The range must lie wholly inside the list; nothing is written in part. With 10 entries,
    // first 8 takes at most two values.
    if (first + values.size() > list.size() || IsSame(list.data() + first, values)) return;
    std::ranges::copy(values, list.begin() + static_cast<std::ptrdiff_t>(first));
    changed_ |= 1u << which;
}

void Mesh::SetVertices(std::span<const Vector3> vertices) {
    // Set comes before the count is updated, and the count stays as it is for a dropped mesh,
    // whose buffers still have the old number of vertices.
    Set(kVertices, lists_.vertices, vertices);
    if (dropped_ || vertexCount_ == static_cast<int>(vertices.size())) return;
    vertexCount_ = static_cast<int>(vertices.size());
    changed_ = kAll;  // other lists have the right length now
}
void Mesh::SetNormals(std::span<const Vector3> normals) {
    Set(kNormals, lists_.normals, normals);
}
void Mesh::SetTangents(std::span<const Vector4> tangents) {
    Set(kTangents, lists_.tangents, tangents);
}
void Mesh::SetColors(std::span<const Color> colors) {
    Set(kColors, lists_.colors, colors);
}
void Mesh::SetBoneWeights(std::span<const BoneWeight> weights) {
    Set(kOthers, lists_.boneWeights, weights);
}
void Mesh::SetBindPoses(std::span<const Matrix4x4> poses) {
    Set(kOthers, lists_.bindPoses, poses);
}

void Mesh::SetTriangles(std::span<const int> triangles) {
    Set(kOthers, lists_.triangles, triangles);
    // Makes LoadTriangles look for the highest index again and load the new list.
    hasTriangles_ = false;
    RecalculateBounds();
}

void Mesh::WriteVertices(std::size_t first, std::span<const Vector3> vertices) {
    // Leaves the bounds as they were; a caller that moves vertices beyond them has to call
    // RecalculateBounds.
    Write(kVertices, lists_.vertices, first, vertices);
}
void Mesh::WriteColors(std::size_t first, std::span<const Color> colors) {
    Write(kColors, lists_.colors, first, colors);
}
void Mesh::WriteUV(std::size_t first, std::span<const Vector2> uv) {
    Write(kUV, lists_.uv[0].values, first * 2, std::span(reinterpret_cast<const float*>(uv.data()), uv.size() * 2));
}

void Mesh::SetUV(int channel, std::span<const float> values, int size) {
    if (channel < 0 || channel > 3) throw ArgumentError("a mesh has texture coordinates 0 to 3");
    // The same floats can mean other vertices: eight are four pairs or two fours. Set would see no
    // difference then, so the change of size is marked here, and the attribute is described anew.
    if (std::exchange(lists_.uv[channel].size, size) != size) changed_ = kAll;
    Set(static_cast<List>(kUV + channel), lists_.uv[channel].values, values);
}
void Mesh::SetUV(int channel, std::span<const Vector2> uv) {
    SetUV(channel, std::span(reinterpret_cast<const float*>(uv.data()), uv.size() * 2), 2);
}
void Mesh::SetUV(int channel, std::span<const Vector4> uv) {
    SetUV(channel, std::span(reinterpret_cast<const float*>(uv.data()), uv.size() * 4), 4);
}

std::vector<Vector4> Mesh::UV4(int channel) const {
    if (channel < 0 || channel > 3) throw ArgumentError("a mesh has texture coordinates 0 to 3");
    const UvSet& set = lists_.uv[channel];
    auto size = static_cast<std::size_t>(set.size);
    std::vector<Vector4> uv(set.values.size() / size);
    for (std::size_t i = 0; i < uv.size(); ++i) std::copy_n(&set.values[i * size], size, &uv[i].x);
    return uv;
}

std::vector<Vector2> Mesh::UV(int channel) const {
    std::vector<Vector2> uv;
    for (Vector4 value : UV4(channel)) uv.push_back({value.x, value.y});
    return uv;
}

void Mesh::RecalculateBounds() {
    // The bounds from before the drop stay, as there are no vertices left to work them out from.
    if (dropped_) return;
    // Starts at the first vertex and not at the origin, which would otherwise be inside the bounds
    // of a mesh far from it.
    bounds = lists_.vertices.empty() ? Bounds() : Bounds{lists_.vertices[0], {}};
    Vector3 min = bounds.center, max = min;
    for (Vector3 p : lists_.vertices) {
        min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
    }
    bounds = Bounds::FromMinMax(min, max);
}

void Mesh::RecalculateNormals() {
    const std::vector<Vector3>& at = lists_.vertices;
    std::vector<Vector3> normals(at.size());
    const std::vector<int>& triangles = lists_.triangles;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        // A negative index becomes a huge number here, so the one comparison below skips triangles
        // with indices that are too low or too high.
        auto corner = [&](std::size_t n) { return static_cast<std::size_t>(triangles[i + n]); };
        std::size_t a = corner(0), b = corner(1), c = corner(2);
        if (std::max({a, b, c}) >= at.size()) continue;
        Vector3 across = Cross(at[b] - at[a], at[c] - at[a]);  // as long as the triangle is large
        // Sums without normalizing first, so larger triangles weigh more: one with two
        // right-angled edges of length 2 adds a vector of length 4, one with edges of length 1
        // adds length 1.
        for (std::size_t n : {a, b, c}) normals[n] += across;
    }
    for (Vector3& normal : normals) normal = normal.Normalized();
    SetNormals(normals);
}

void Mesh::Clear() {
    lists_ = {};
    vertexCount_ = 0;
    bounds = {};
    changed_ = kAll;
    hasTriangles_ = dropped_ = false;
}

void Mesh::Upload(bool dropCopy) {
    // Waits for the next Build that succeeds. One that fails leaves the request standing.
    dropCopy_ = dropCopy;
}

int Mesh::Bind() {
    if (buffers_ && buffers_->context != Window::Context()) {
        // The buffers were lost with their context. A dropped mesh has nothing to build from, so
        // Bind gives 0 for it from now on.
        buffers_ = nullptr;
        changed_ = kAll;
    }
    if (changed_ && !dropped_) Build();
    if (!buffers_ || buffers_->indexCount == 0) return 0;
    glBindVertexArray(buffers_->array);
    return buffers_->indexCount;
}

bool Mesh::LoadTriangles() {
    const std::vector<int>& triangles = lists_.triangles;
    if (!hasTriangles_) {
        auto [low, high] = std::minmax_element(triangles.begin(), triangles.end());
        // Needs a list that isn't empty, which Build has made sure of. One negative index spoils
        // the whole list, hence -1.
        highestIndex_ = *low < 0 ? -1 : *high;
    }
    // Tested at each Build, even when the triangles are loaded already, since the vertex count may
    // have shrunk: index 5 was fine with six vertices and isn't with four.
    if (highestIndex_ < 0 || highestIndex_ >= vertexCount_) {
        Log::Error("mesh " + name + " has triangles with vertices that it lacks");
        return false;
    }
    if (std::exchange(hasTriangles_, true)) return true;
    // The vertex array records this binding, so Build must have bound its array before.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_->indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size() * sizeof(int)), triangles.data(),
                 dynamic_ ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW);
    return true;
}

void Mesh::Build() {
    // Buffers shared with a copy aren't written to, or the copy would change as well. New ones are
    // empty, so everything has to be loaded.
    if (!buffers_ || buffers_.use_count() > 1) {
        buffers_ = std::make_shared<Buffers>();
        changed_ = kAll;
        hasTriangles_ = false;
    }
    // Cleared before the checks, so a mesh that can't be drawn isn't tried, nor its error logged,
    // at every draw, but once for each change.
    const unsigned changed = std::exchange(changed_, 0);
    glBindVertexArray(buffers_->array);
    if (lists_.vertices.empty() || lists_.triangles.size() < 3 || !LoadTriangles()) {
        buffers_ = nullptr;  // the lists are loaded when it can be drawn
        return;
    }
    LoadLists(changed);
    // Leaves out an unfinished triangle at the end: 8 corners count as 6.
    buffers_->indexCount = static_cast<int>(lists_.triangles.size() / 3 * 3);
    // The request is used up even where bone weights keep the lists in place.
    if (std::exchange(dropCopy_, false) && lists_.boneWeights.empty()) {
        lists_ = {};
        dropped_ = true;
    }
}

void Mesh::LoadLists(unsigned changed) {
    struct Values {
        const void* data;
        std::size_t bytes;
        int floats;  ///< for each vertex
    };
    auto values = [](const auto& list) {
        // The element's size gives the floats: a Vector3 of 12 bytes is 3. For texture
        // coordinates, stored as single floats, the size of the channel replaces this below.
        return Values{list.data(), list.size() * sizeof list[0], static_cast<int>(sizeof list[0] / sizeof(float))};
    };
    Values all[kListCount] = {values(lists_.vertices), values(lists_.normals), values(lists_.tangents),
                              values(lists_.colors)};
    for (int i = 0; i < 4; ++i) {
        all[kUV + i] = values(lists_.uv[i].values);
        all[kUV + i].floats = lists_.uv[i].size;
    }
    for (Values& each : all)  // a list of another length isn't drawn
        if (each.bytes !=
            static_cast<std::size_t>(vertexCount_) * static_cast<std::size_t>(each.floats) * sizeof(float))
            each.bytes = 0;

    // What changes often has a buffer for each list. Others lie side by side in one.
    auto load = [](std::size_t bytes, const void* data, GLenum usage) {
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(bytes), data, usage);
    };
    if (!dynamic_) {
        std::size_t size = 0;
        for (const Values& each : all) size += each.bytes;
        glBindBuffer(GL_ARRAY_BUFFER, buffers_->lists[0]);
        load(size, nullptr, GL_STATIC_DRAW);
        // Asking for storage anew discards what the shared buffer held, so lists that didn't
        // change must be loaded again too.
        changed = kAll;
    }
    std::size_t offset = 0;
    for (GLuint i = 0; i < kListCount; ++i) {
        if (!(changed >> i & 1)) continue;
        if (all[i].bytes == 0) {
            // The shader then reads the attribute's constant value for every vertex instead of an
            // array.
            glDisableVertexAttribArray(i);
            continue;
        }
        if (dynamic_) {
            glBindBuffer(GL_ARRAY_BUFFER, buffers_->lists[i]);
            load(all[i].bytes, all[i].data, GL_DYNAMIC_DRAW);
        } else {
            glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(offset), static_cast<GLsizeiptr>(all[i].bytes),
                            all[i].data);
        }
        // Takes note of the buffer bound right now, so it has to follow the binding. For four
        // vertices with positions and normals, the positions take bytes 0 to 47 and the normals
        // start at 48. Dynamic lists each start at 0 of their own buffer.
        glVertexAttribPointer(i, all[i].floats, GL_FLOAT, GL_FALSE, 0, reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(i);
        if (!dynamic_) offset += all[i].bytes;
    }
}

}  // namespace engine
