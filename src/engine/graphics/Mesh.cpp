#include "engine/graphics/Mesh.h"

#include <algorithm>

#include <GLES3/gl3.h>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/window/Window.h"

namespace engine {

ENGINE_DEFINE(Mesh, Object, "Mesh") {}

struct Mesh::Buffers {
    Buffers() {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
    }
    ~Buffers() {
        if (context != Window::Context()) return;
        glDeleteVertexArrays(1, &array);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
    }
    Buffers(const Buffers&) = delete;

    unsigned array = 0, vertices = 0, indices = 0;
    int indexCount = 0;
    const int context = Window::Context();
};

Mesh* Mesh::Copy() const {
    Mesh* copy = Create<Mesh>();
    copy->name = name;
    copy->lists_ = lists_;
    copy->vertexCount_ = vertexCount_;
    copy->bounds = bounds;
    if (dropped_) copy->buffers_ = buffers_;
    copy->dropped_ = dropped_;
    return copy;
}

template <class T>
void Mesh::Set(std::vector<T>& list, std::span<const T> values) {
    if (dropped_) return;
    list.assign(values.begin(), values.end());
    changed_ = true;
}

void Mesh::SetVertices(std::span<const Vector3> vertices) {
    Set(lists_.vertices, vertices);
    if (!dropped_) vertexCount_ = static_cast<int>(vertices.size());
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
    if (dropped_) return;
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

int Mesh::Bind() {
    if (buffers_ && buffers_->context != Window::Context()) {
        buffers_ = nullptr;
        changed_ = true;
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
        highestIndex_ = *low < 0 ? -1 : *high;
    }
    if (highestIndex_ < 0 || highestIndex_ >= vertexCount_) {
        Log::Error("mesh " + name + " has triangles with vertices that it lacks");
        return false;
    }
    if (std::exchange(hasTriangles_, true)) return true;
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_->indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(triangles.size() * sizeof(int)), triangles.data(),
                 dynamic_ ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW);
    return true;
}

void Mesh::Build() {
    changed_ = false;
    if (!buffers_ || buffers_.use_count() > 1) {
        buffers_ = std::make_shared<Buffers>();
        hasTriangles_ = false;
    }
    buffers_->indexCount = 0;
    if (lists_.vertices.empty() || lists_.triangles.size() < 3) return;
    glBindVertexArray(buffers_->array);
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
    glBindBuffer(GL_ARRAY_BUFFER, buffers_->vertices);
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
    buffers_->indexCount = static_cast<int>(lists_.triangles.size() / 3 * 3);
    if (std::exchange(dropCopy_, false) && lists_.boneWeights.empty()) {
        lists_ = {};
        dropped_ = true;
    }
}

}  // namespace engine
