#include "engine/graphics/Mesh.h"

#include <algorithm>

#include <GLES3/gl3.h>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/window/Window.h"

namespace engine {

ENGINE_DEFINE(Mesh, Object, "Mesh") {}

Mesh::~Mesh() {
    FreeNames();
}

Mesh* Mesh::Copy() const {
    Mesh* copy = Create<Mesh>();
    copy->name = name;
    copy->lists_ = lists_;
    copy->vertexCount_ = vertexCount_;
    copy->bounds = bounds;
    return copy;
}

template <class T>
void Mesh::Set(std::vector<T>& list, std::span<const T> values) {
    list.assign(values.begin(), values.end());
    changed_ = true;
}

void Mesh::SetVertices(std::span<const Vector3> vertices) {
    Set(lists_.vertices, vertices);
    vertexCount_ = static_cast<int>(vertices.size());
    dropped_ = false;
}
void Mesh::SetNormals(std::span<const Vector3> normals) {
    Set(lists_.normals, normals);
}
void Mesh::SetTangents(std::span<const Vector4> tangents) {
    Set(lists_.tangents, tangents);
}
void Mesh::SetColors(std::span<const Color> colors) {
    Set(lists_.colors, colors);
}
std::span<Color> Mesh::EditColors() {
    changed_ = true;
    return lists_.colors;
}
void Mesh::SetBoneWeights(std::span<const BoneWeight> weights) {
    Set(lists_.boneWeights, weights);
}
void Mesh::SetBindPoses(std::span<const Matrix4x4> poses) {
    Set(lists_.bindPoses, poses);
}

void Mesh::SetTriangles(std::span<const int> triangles) {
    Set(lists_.triangles, triangles);
    hasTriangles_ = false;
    RecalculateBounds();
}

void Mesh::SetUV(int channel, std::span<const float> values, int size) {
    if (channel < 0 || channel > 3) throw ArgumentError("a mesh has texture coordinates 0 to 3");
    lists_.uv[channel].size = size;
    Set(lists_.uv[channel].values, values);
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
        auto corner = [&](std::size_t n) { return static_cast<std::size_t>(triangles[i + n]); };
        std::size_t a = corner(0), b = corner(1), c = corner(2);
        if (std::max({a, b, c}) >= at.size()) continue;
        Vector3 across = Cross(at[b] - at[a], at[c] - at[a]);  // as long as the triangle is large
        for (std::size_t n : {a, b, c}) normals[n] += across;
    }
    for (Vector3& normal : normals) normal = normal.Normalized();
    SetNormals(normals);
}

void Mesh::Clear() {
    lists_ = {};
    vertexCount_ = 0;
    bounds = {};
    changed_ = true;
    hasTriangles_ = dropped_ = false;
}

void Mesh::Upload(bool dropCopy) {
    dropCopy_ = dropCopy;
}

void Mesh::FreeNames() {
    if (array_ && context_ == Window::Context()) {
        glDeleteVertexArrays(1, &array_);
        glDeleteBuffers(1, &vertexBuffer_);
        glDeleteBuffers(1, &indexBuffer_);
    }
    array_ = 0;
}

bool Mesh::Bind() {
    if (context_ != Window::Context()) {
        context_ = Window::Context();
        array_ = 0;
        indexCount_ = 0;
        hasTriangles_ = false;
        changed_ = !dropped_;
    }
    if (changed_) Build();
    if (indexCount_ == 0) return false;
    glBindVertexArray(array_);
    return true;
}

bool Mesh::LoadTriangles() {
    const std::vector<int>& triangles = lists_.triangles;
    if (!hasTriangles_) {
        auto [low, high] = std::minmax_element(triangles.begin(), triangles.end());
        highestIndex_ = *low < 0 ? -1 : *high;
    }
    if (highestIndex_ < 0 || highestIndex_ >= vertexCount_) {
        Log::Error("mesh " + name + " has triangles with vertices that it lacks");
        return false;
    }
    if (std::exchange(hasTriangles_, true)) return true;
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size() * sizeof(int)), triangles.data(),
                 dynamic_ ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW);
    return true;
}

void Mesh::Build() {
    changed_ = false;
    indexCount_ = 0;
    if (lists_.vertices.empty() || lists_.triangles.size() < 3) return;
    if (!array_) {
        glGenVertexArrays(1, &array_);
        glGenBuffers(1, &vertexBuffer_);
        glGenBuffers(1, &indexBuffer_);
    }
    glBindVertexArray(array_);
    if (!LoadTriangles()) return;

    struct Channel {
        const void* data;
        std::size_t bytes;
        int floats;
    };
    auto channel = [](const auto& list) {
        return Channel{list.data(), list.size() * sizeof list[0], static_cast<int>(sizeof list[0] / sizeof(float))};
    };
    Channel channels[8] = {channel(lists_.vertices), channel(lists_.normals), channel(lists_.tangents),
                           channel(lists_.colors)};
    for (int i = 0; i < 4; ++i) {
        channels[4 + i] = channel(lists_.uv[i].values);
        channels[4 + i].floats = lists_.uv[i].size;
    }
    auto fits = [&](const Channel& c) {
        return c.bytes > 0 &&
               c.bytes == static_cast<std::size_t>(vertexCount_) * static_cast<std::size_t>(c.floats) * sizeof(float);
    };
    std::size_t size = 0;
    for (const Channel& c : channels) size += fits(c) ? c.bytes : 0;

    GLenum usage = dynamic_ ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW;
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(size), nullptr, usage);
    std::size_t offset = 0;
    for (GLuint location = 0; location < 8; ++location) {
        const Channel& c = channels[location];
        if (!fits(c)) {
            glDisableVertexAttribArray(location);
            continue;
        }
        glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(offset), static_cast<GLsizeiptr>(c.bytes), c.data);
        glVertexAttribPointer(location, c.floats, GL_FLOAT, GL_FALSE, 0, reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(location);
        offset += c.bytes;
    }
    indexCount_ = static_cast<int>(lists_.triangles.size() / 3 * 3);
    if (std::exchange(dropCopy_, false) && lists_.boneWeights.empty()) {
        lists_ = {};
        dropped_ = true;
    }
}

}  // namespace engine
