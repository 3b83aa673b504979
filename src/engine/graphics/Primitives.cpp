/*
 * Builds the meshes of six basic shapes. Each builder fills a Shape with vertices and triangle
 * indices, and CreatePrimitive picks the builder by the kind's number and copies the result into a
 * new Mesh. The flat shapes and the cylinder list their indices by vertex number, so the order in
 * which they add vertices matters. The two round bodies go through BallBuilder, which finds shared
 * vertices and the winding by itself.
 */
#include "engine/graphics/Primitives.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace engine {
namespace {

// Indexed by the value of Primitive, so the order must match the enum and kBuilders in
// CreatePrimitive.
constexpr const char* kNames[] = {"Cube", "Sphere", "Capsule", "Cylinder", "Plane", "Quad"};

struct Shape {
    std::vector<Vector3> positions, normals;
    std::vector<Vector2> uv;
    std::vector<int> triangles;

    int Add(Vector3 position, Vector3 normal, Vector2 coordinates) {
        positions.push_back(position);
        normals.push_back(normal);
        uv.push_back(coordinates);
        return static_cast<int>(positions.size()) - 1;
    }
    /// Turns the triangle so that its front is where the normals point.
    void AddTriangle(int a, int b, int c) {
        auto at = [&](int i) { return positions[static_cast<std::size_t>(i)]; };
        // Only the normal of `a` is tested, which is enough while a triangle's normals all point
        // to roughly the same side.
        if (Dot(Cross(at(b) - at(a), at(c) - at(a)), normals[static_cast<std::size_t>(a)]) < 0) std::swap(b, c);
        triangles.insert(triangles.end(), {a, b, c});
    }
};

// Each face has four vertices of its own, 24 in all, because a corner shared by three faces would
// need three normals.
void BuildCube(Shape& shape) {
    struct Corner {
        float x, y, z, nx, ny, nz, u, v;  // in halves
    };
    constexpr Corner kCorners[] = {
        {1, -1, 1, 0, 0, 1, 0, 0},    {-1, -1, 1, 0, 0, 1, 1, 0},   {1, 1, 1, 0, 0, 1, 0, 1},
        {-1, 1, 1, 0, 0, 1, 1, 1},    {1, 1, -1, 0, 1, 0, 0, 1},    {-1, 1, -1, 0, 1, 0, 1, 1},
        {1, -1, -1, 0, 0, -1, 0, 1},  {-1, -1, -1, 0, 0, -1, 1, 1}, {1, 1, 1, 0, 1, 0, 0, 0},
        {-1, 1, 1, 0, 1, 0, 1, 0},    {1, 1, -1, 0, 0, -1, 0, 0},   {-1, 1, -1, 0, 0, -1, 1, 0},
        {1, -1, -1, 0, -1, 0, 0, 0},  {1, -1, 1, 0, -1, 0, 0, 1},   {-1, -1, 1, 0, -1, 0, 1, 1},
        {-1, -1, -1, 0, -1, 0, 1, 0}, {-1, -1, 1, -1, 0, 0, 0, 0},  {-1, 1, 1, -1, 0, 0, 0, 1},
        {-1, 1, -1, -1, 0, 0, 1, 1},  {-1, -1, -1, -1, 0, 0, 1, 0}, {1, -1, -1, 1, 0, 0, 0, 0},
        {1, 1, -1, 1, 0, 0, 0, 1},    {1, 1, 1, 1, 0, 0, 1, 1},     {1, -1, 1, 1, 0, 0, 1, 0}};
    for (const Corner& c : kCorners) shape.Add(Vector3{c.x, c.y, c.z} * 0.5f, {c.nx, c.ny, c.nz}, {c.u, c.v});
    shape.triangles = {0,  2,  3,  0,  3,  1,  8,  4,  5,  8,  5,  9,  10, 6,  7,  10, 7,  11,
                       12, 13, 14, 12, 14, 15, 16, 17, 18, 16, 18, 19, 20, 21, 22, 20, 22, 23};
}

void BuildQuad(Shape& shape) {
    for (Vector2 p : {Vector2{0, 0}, Vector2{1, 1}, Vector2{1, 0}, Vector2{0, 1}})
        shape.Add({p.x - 0.5f, p.y - 0.5f, 0}, {0, 0, -1}, p);
    shape.triangles = {0, 1, 2, 1, 0, 3};
}

// Ten by ten cells over 10 by 10 units; x and z fall from 5 to -5 while u and v rise from 0 to 1.
void BuildPlane(Shape& shape) {
    for (int row = 0; row <= 10; ++row)
        for (int column = 0; column <= 10; ++column) {
            auto u = static_cast<float>(column), v = static_cast<float>(row);
            shape.Add({5 - u, 0, 5 - v}, kUp, {u / 10, v / 10});
        }
    for (int i = 0; i < 110; ++i) {
        // The last vertex of a row starts no cell: 10 would be joined to 11, at the other end of
        // the next row. Vertex 9 gives the cell 9, 20, 21, 10.
        if (i % 11 == 10) continue;
        shape.triangles.insert(shape.triangles.end(), {i, i + 11, i + 12, i, i + 12, i + 1});
    }
}

// Vertices 0 to 19 are the lower ring of the side, 20 to 39 the upper; 40 and 41 are the cap
// centres, 42 to 47 extra side vertices for the seams, 48 to 67 the lower rim and 68 to 87 the
// upper. The index lists below rely on these numbers.
void BuildCylinder(Shape& shape) {
    constexpr int kSegments = 20;
    constexpr float kLow = 0.000454f, kHigh = 0.999431f, kSeam = 0.000694f;
    auto around = [](int k) {
        float angle = (-162 + 18 * static_cast<float>(k)) * kDegToRad;
        return Vector3{std::cos(angle), 0, std::sin(angle)};
    };
    auto place = [](Vector3 direction, float y) { return direction * 0.5f + Vector3{0, y, 0}; };
    auto side = [&](int k, float y) {
        // The texture goes round twice: k = 9 gets u 0.9997, and k = 10 starts again with 0.1006.
        float u = kSeam + 0.0999055f * static_cast<float>(k % 10 + 1);
        shape.Add(place(around(k), y), around(k), {u, y < 0 ? kLow : kHigh});
    };
    constexpr Vector2 kMiddle{0.500224f, 0.499944f};
    for (float y : {-1.0f, 1.0f})
        for (int k = 0; k < kSegments; ++k) side(k, y);
    shape.Add({0, -1, 0}, -kUp, kMiddle);
    shape.Add({0, 1, 0}, kUp, kMiddle);
    // Second vertices at 0 and 180 degrees, where k is 9 and 19, with the u of the texture's
    // start. Without them the next segment would run backwards from 0.9997 to 0.1006.
    for (Vector3 direction : {kRight, -kRight})
        for (float y : {-1.0f, 1.0f}) shape.Add(place(direction, y), direction, {kSeam, y < 0 ? kLow : kHigh});
    side(0, 1);
    side(0, -1);
    auto rim = [&](int k, float y) {
        Vector3 p = place(around(k), y);
        // The factor y mirrors u between the caps: at x = 0.5 the upper one gets 0.004, the lower
        // one 0.996.
        shape.Add(p, {0, y, 0}, {kMiddle.x - 0.992233f * p.x * y, kMiddle.y - 0.992233f * p.z});
    };
    rim(1, -1);
    rim(0, -1);
    for (int k = 2; k < kSegments; ++k) rim(k, -1);
    for (int k = 0; k < kSegments; ++k) rim(k, 1);

    auto quad = [&](int a, int b, int c, int d) { shape.triangles.insert(shape.triangles.end(), {a, b, c, a, c, d}); };
    for (int k = 0; k < kSegments; ++k) {
        if (k == 9)
            quad(42, 43, 30, 10);
        else if (k == 19)
            quad(44, 45, 46, 47);
        else
            quad(k, k + 20, k + 21, k + 1);
    }
    auto fan = [&](int a, int middle, int b) { shape.triangles.insert(shape.triangles.end(), {a, middle, b}); };
    // Rim vertices 48 and 49 are k = 1 and k = 0, in that order, so the first two triangles and
    // the last one of this cap are written out.
    fan(48, 40, 49);
    fan(50, 40, 48);
    for (int m = 51; m <= 67; ++m) fan(m, 40, m - 1);
    fan(49, 40, 67);
    for (int m = 68; m <= 86; ++m) fan(m, 41, m + 1);
    fan(87, 41, 68);
}

/// A cube with faces of eight by eight cells, pushed onto a ball of radius 0.5. A capsule's halves stand apart,
/// joined by one more row of cells on each side face.
class BallBuilder {
public:
    BallBuilder(Shape& shape, bool capsule) : shape_(shape), capsule_(capsule) {}

    /// The columns of cells from `first` on; the texture's seam lies between two patches.
    void AddPatch(Vector3 out, Vector3 side, int first = 0, int end = 8) {
        // Places repeat from patch to patch, so vertices are shared only within one.
        known_.clear();
        bool isPole = out.y != 0;
        // `up` must be at right angles to `out`, which kUp is not on the patches that face up or
        // down.
        Vector3 up = isPole ? kForward : kUp;
        int rows = capsule_ && !isPole ? 9 : 8;
        for (int row = 0; row < rows; ++row)
            for (int column = first; column < end; ++column) {
                Point corners[4];
                for (int i = 0; i < 4; ++i)
                    corners[i] = MakePoint(out, side, up, column + (i & 1), row + (i >> 1), isPole);
                AddCorners(corners[0], corners[1], corners[3]);
                AddCorners(corners[0], corners[3], corners[2]);
            }
    }
    /// Gives two corners of the last triangle vertices of their own.
    void SplitLast() {
        for (std::size_t i = shape_.triangles.size() - 2; i < shape_.triangles.size(); ++i) {
            auto old = static_cast<std::size_t>(shape_.triangles[i]);
            shape_.triangles[i] =
                shape_.Add(Vector3(shape_.positions[old]), Vector3(shape_.normals[old]), Vector2(shape_.uv[old]));
        }
    }

private:
    struct Point {
        Vector3 position, normal;
        int place;  ///< in the patch
    };

    Point MakePoint(Vector3 out, Vector3 side, Vector3 up, int column, int row, bool isPole) const {
        float lift = capsule_ ? 0.5f : 0;
        int step = row;
        if (isPole) {
            lift *= out.y;
        } else if (row <= 4) {
            lift = -lift;
        } else if (capsule_) {
            // Rows 4 and 5 lean alike but are lifted by -0.5 and 0.5, so the cells between them
            // form the straight wall; rows 5 to 9 use steps 4 to 8.
            --step;
        }
        // Equal steps of 11.25 degrees: 0 gives -1, 4 gives 0 and 8 gives 1, so neighbouring faces
        // meet along the same directions.
        auto lean = [](int n) { return std::tan(static_cast<float>(n - 4) * kPi / 16); };
        Vector3 normal = (out + side * lean(column) + up * lean(step)).Normalized();
        return {normal * 0.5f + Vector3{0, lift, 0}, normal, row * 16 + column};
    }

    // The angle around the y axis as a part of a full turn. The jump between 1 and 0 lies at +x
    // for a capsule and at -x for a sphere, and the side patch there is the one built in two
    // halves.
    float Around(Vector3 p) const {
        float part = std::atan2(p.z, p.x) / (2 * kPi);
        return capsule_ ? part - std::floor(part) : part + 0.5f;
    }

    void AddCorners(const Point& a, const Point& b, const Point& c) {
        float middle = Around(a.position + b.position + c.position);
        int corners[3], count = 0;
        for (const Point* point : {&a, &b, &c}) {
            // At a pole there is no angle to measure, so the corner takes the u of the triangle's
            // middle.
            bool isPole = std::abs(point->normal.x) + std::abs(point->normal.z) < 0.001f;
            float u = isPole ? middle : Around(point->normal);
            // With the middle at 0.98, a corner at u 0 becomes 1; otherwise the triangle would
            // stretch back across the whole texture.
            u -= std::round(u - middle);  // on the triangle's side of the seam
            float v = capsule_ ? 0.5f + 0.4926f * point->position.y : 0.5f + 0.289f * std::asin(point->normal.y);
            // With u in the key, in thousandths, one place on the seam can have a vertex with u 0
            // and another with u 1.
            auto [found, isNew] = known_.try_emplace({point->place, static_cast<int>(std::lround(u * 1000))}, 0);
            if (isNew) found->second = shape_.Add(point->position, point->normal, {u, v});
            corners[count++] = found->second;
        }
        shape_.AddTriangle(corners[0], corners[1], corners[2]);
    }

    Shape& shape_;
    bool capsule_;
    std::map<std::pair<int, int>, int> known_;  ///< vertices by place and u
};

void BuildSphere(Shape& shape) {
    BallBuilder ball(shape, false);
    ball.AddPatch(-kUp, kRight);
    // Must directly follow the patch that faces down, since it works on whatever triangle was
    // added last.
    ball.SplitLast();
    ball.AddPatch(kUp, kRight);
    ball.AddPatch(kRight, kForward);
    ball.AddPatch(kForward, kRight);
    ball.AddPatch(-kRight, kForward, 4, 8);
    ball.AddPatch(-kRight, kForward, 0, 4);
    ball.AddPatch(-kForward, kRight);
}

void BuildCapsule(Shape& shape) {
    BallBuilder ball(shape, true);
    ball.AddPatch(-kUp, kRight);
    ball.AddPatch(kUp, kRight);
    ball.AddPatch(-kRight, kForward);
    ball.AddPatch(-kForward, kRight);
    ball.AddPatch(kRight, kForward, 0, 4);
    ball.AddPatch(kRight, kForward, 4, 8);
    ball.AddPatch(kForward, kRight);
}

}  // namespace

Mesh* CreatePrimitive(Primitive kind) {
    constexpr void (*kBuilders[])(Shape&) = {BuildCube,     BuildSphere, BuildCapsule,
                                             BuildCylinder, BuildPlane,  BuildQuad};
    Shape shape;
    kBuilders[static_cast<int>(kind)](shape);
    Mesh* mesh = Create<Mesh>();
    mesh->name = kNames[static_cast<int>(kind)];
    mesh->SetVertices(shape.positions);
    mesh->SetTriangles(shape.triangles);
    mesh->SetUV(0, shape.uv);
    mesh->SetNormals(shape.normals);
    return mesh;
}

Mesh* SharedPrimitive(Primitive kind) {
    static Handle<Mesh> meshes[std::size(kNames)];
    Handle<Mesh>& mesh = meshes[static_cast<int>(kind)];
    // Builds the mesh on the first request, and again if the handle has become empty.
    if (!mesh) mesh = CreatePrimitive(kind);
    return mesh.Get();
}

}  // namespace engine
