/*
 * Collects what one camera draws as items with sort keys, then orders them and hands them to the
 * Gpu. SetPlace comes first and leaves the place, groups and property block in members; AddMesh
 * and AddQuads then go through Add, which makes an item for each enabled pass. Draw sorts the
 * items, lays out the quads in that order, joins neighbours that look alike and issues the calls.
 * The growing data sits in a room that passes from list to list, and items refer to it by index,
 * because its vectors may move as they grow.
 */
#include "engine/render/DrawList.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <map>
#include <numeric>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Renderer.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

constexpr int kLastSolidQueue = 2500;

/// In the order of the numbers.
std::uint32_t Sortable(float number) {
    // Setting the sign bit lifts positives above all negatives, and inverting a negative makes the
    // larger magnitude the smaller number: -2 gives 0x3FFFFFFF, -1 gives 0x407FFFFF and 1 gives
    // 0xBF800000.
    auto bits = std::bit_cast<std::uint32_t>(number);
    return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

/// What falls on things of a layer.
Gpu::Lighting FindLighting(int layer) {
    const Light* light = Light::Find(layer);
    if (!light) return {};
    const RenderSettings& settings = RenderSettings::Get();
    constexpr int kThreeColors = 1;
    const bool hasThree = settings.ambientMode == kThreeColors;
    const Color &above = settings.ambientLight, &aside = hasThree ? settings.ambientEquatorColor : above,
                &below = hasThree ? settings.ambientGroundColor : above;
    const float strength = settings.ambientIntensity;
    return {light->GetTransform().Forward(),
            light->color * light->intensity,
            {above * strength, aside * strength, below * strength}};
}

// A replacement that names no types stands in for every shader.
bool Replaces(const ShaderRecipe& replacement, const ShaderRecipe& own) {
    const std::vector<std::string>& types = replacement.replaces;
    return types.empty() || std::find(types.begin(), types.end(), own.renderType) != types.end();
}

/// The replacement's look, where the own shader puts things.
const ShaderPass& InOwnPlace(const ShaderPass& replacement, const ShaderPass& own) {
    // Keyed by the addresses of the two passes, so each pair is copied once. Map nodes don't move,
    // so the returned reference outlasts later insertions.
    static std::map<std::pair<const ShaderPass*, const ShaderPass*>, ShaderPass> made;
    const auto [found, isNew] = made.try_emplace({&replacement, &own}, replacement);
    if (isNew) {
        found->second.vertex = own.vertex;
        found->second.defines = own.defines;
    }
    return found->second;
}

}  // namespace

DrawList::DrawList(const Camera& camera)
    : camera_(camera),
      eye_(camera.GetTransform().Position()),
      forward_(camera.GetTransform().Forward()),
      flat_(camera.orthographic) {
    if (FreeRooms().empty()) return;
    room_ = std::move(FreeRooms().back());
    FreeRooms().pop_back();
}

DrawList::~DrawList() {
    room_.items.clear();
    room_.order.clear();
    room_.levels.clear();
    room_.worlds.clear();
    room_.corners.clear();
    room_.sorted.clear();
    FreeRooms().push_back(std::move(room_));
}

std::vector<DrawList::Room>& DrawList::FreeRooms() {
    // Never deleted, so a list that ends during the program's exit can still give its room back.
    static std::vector<Room>& rooms = *new std::vector<Room>;
    return rooms;
}

DrawList::Level DrawList::MakeLevel(int sortingLayer, int sortingOrder, int queue, Vector3 position, int place, int id,
                                    float farther) const {
    // Clamps to the signed range of that many bits and shifts it to start at 0, so that negatives
    // sort first: with 8 bits, -1 becomes 127, 0 becomes 128 and 300 becomes 255.
    auto part = [](std::int64_t value, int bits) {
        std::int64_t half = std::int64_t{1} << (bits - 1);
        return static_cast<std::uint64_t>(std::clamp(value, -half, half - 1) + half);
    };
    Vector3 way = position - eye_;
    // A flat view needs the depth along its direction; otherwise the square is enough for
    // comparing and saves the root.
    float distance = flat_ ? Dot(way, forward_) + farther : way.SqrMagnitude();
    if (!flat_ && farther != 0) {
        // The extra distance is a length, so it is added to the root and the sum squared again
        // with its sign kept: 9 with 2 becomes 25, and 9 with -5 becomes -4.
        distance = std::sqrt(distance) + farther;
        distance *= std::abs(distance);  // all are squares
    }
    // The sorting layer outweighs the sorting order, which outweighs the queue. The distance is
    // inverted so that the farther comes first.
    return {part(sortingLayer, 8) << 48 | part(sortingOrder, 24) << 24 | part(queue, 24), ~Sortable(distance),
            static_cast<std::uint32_t>(part(place, 32)), static_cast<std::uint32_t>(id)};
}

void DrawList::SetPlace(const Renderer& renderer, Vector3 position) {
    const MaterialPropertyBlock& block = renderer.PropertyBlock();
    // This call resets the place, id, ground and groups, so the renderer's own values must be set
    // after it. Draw compares blocks by pointer, and null for empty ones lets quads of different
    // renderers join.
    SetPlace({renderer.GetNode().layer, renderer.sortingLayer, renderer.sortingOrder}, position,
             block.IsEmpty() ? nullptr : &block);
    sortingPlace_ = renderer.sortingPlace;
    id_ = renderer.GetInstanceID();
    ground_ = renderer.GetTransform().Position().y;
    if (SortingGroup::ActiveCount() == 0) return;
    for (const Transform* above = &renderer.GetTransform(); above; above = above->Parent())
        if (const SortingGroup* group = SortingGroup::On(above->GetNode()))
            room_.levels.push_back(MakeLevel(group->sortingLayer, group->sortingOrder, group->renderQueue,
                                             above->Position(), 0, group->GetInstanceID()));
    groupCount_ = static_cast<std::uint32_t>(room_.levels.size()) - groups_;
    // The walk went from the renderer upwards, while Sort compares from the outermost group
    // inwards.
    std::reverse(room_.levels.begin() + groups_, room_.levels.end());
}

void DrawList::SetPlace(const Graphics::Placement& placement, Vector3 position, const MaterialPropertyBlock* block) {
    layer_ = placement.layer;
    sortingLayer_ = placement.sortingLayer;
    sortingOrder_ = placement.sortingOrder;
    position_ = position;
    block_ = block;
    sortingPlace_ = id_ = 0;
    ground_ = position.y;
    // SortAsFarther thus lasts only until the next place is set.
    farther_ = 0;
    groups_ = static_cast<std::uint32_t>(room_.levels.size());
    groupCount_ = 0;
}

void DrawList::Add(Item item) {
    const Shader* shader = item.material->GetShader();
    if (!shader) return;
    item.block = block_;
    item.groups = groups_;
    item.groupCount = groupCount_;
    // Keeps the index within the 32 lights of Draw.
    item.layer = static_cast<std::uint8_t>(layer_ & 31);
    const std::vector<ShaderPass>& passes = shader->Recipe().passes;
    for (std::size_t i = 0; i < passes.size(); ++i) {
        if (!item.material->IsPassEnabled(passes[i].passSwitch)) continue;
        int queue = passes[i].queue ? passes[i].queue : item.material->RenderQueue();
        item.own = MakeLevel(sortingLayer_, sortingOrder_, queue, position_, sortingPlace_, id_, farther_);
        // Up to this queue the material's id replaces the distance, which brings equal materials
        // together; above it, things go from far to near.
        if (queue <= kLastSolidQueue) item.own.distance = static_cast<std::uint32_t>(item.material->GetInstanceID());
        item.pass = static_cast<int>(i);
        room_.items.push_back(item);
    }
}

void DrawList::AddMesh(Mesh& mesh, const Matrix4x4& world, Material& material) {
    room_.worlds.push_back({world, ground_});
    Add({.material = &material, .mesh = &mesh, .first = static_cast<std::uint32_t>(room_.worlds.size()) - 1});
}

std::span<QuadVertex> DrawList::AddQuads(int count, Material& material, Texture* texture) {
    std::size_t first = room_.corners.size(), size = static_cast<std::size_t>(std::max(count, 0)) * 4;
    room_.corners.resize(first + size);
    Add({.material = &material,
         .texture = texture,
         .first = static_cast<std::uint32_t>(first),
         .count = static_cast<std::uint32_t>(size)});
    return std::span(room_.corners).subspan(first);
}

void DrawList::Sort() {
    room_.order.resize(room_.items.size());
    std::iota(room_.order.begin(), room_.order.end(), 0u);
    std::sort(room_.order.begin(), room_.order.end(), [this](std::uint32_t first, std::uint32_t second) {
        const Item &a = room_.items[first], &b = room_.items[second];
        // Two things with the same groups so far differ in the next level, or are one thing's parts, which keep
        // their order.
        for (std::uint32_t i = 0;; ++i) {
            // The levels are the groups from outside in, then the thing itself. A thing in a group
            // of order 5 therefore stands at 5 among outsiders, whatever its own order.
            bool aIsLast = i == a.groupCount, bIsLast = i == b.groupCount;
            const Level& left = aIsLast ? a.own : room_.levels[a.groups + i];
            const Level& right = bIsLast ? b.own : room_.levels[b.groups + i];
            if (left != right) return left < right;
            // A thing whose own level equals that of a group goes before what is in the group.
            if (aIsLast != bIsLast) return aIsLast;
            // std::sort isn't stable, so the index keeps the order of adding.
            if (aIsLast) return first < second;
        }
    });
}

void DrawList::Draw(const Shader* replacement, bool sameType) {
    Sort();
    // Quads in the order of drawing, so that neighbours go together.
    for (std::uint32_t i : room_.order) {
        const Item& item = room_.items[i];
        auto first = room_.corners.begin() + item.first;
        // An item stands for one pass, so the quads of a material with two passes are laid out
        // twice.
        if (!item.mesh) room_.sorted.insert(room_.sorted.end(), first, first + item.count);
    }
    if (!room_.sorted.empty()) Gpu::LoadQuads(room_.sorted);

    std::array<std::optional<Gpu::Lighting>, 32> lights;  // of the layers that are drawn
    std::size_t quad = 0;
    for (std::size_t i = 0; i < room_.order.size();) {
        const Item& item = room_.items[room_.order[i++]];
        std::size_t firstQuad = quad;
        // Counted before any item is skipped below, since the sorted corners include those of
        // skipped items.
        if (!item.mesh) quad += item.count / 4;
        // Takes in the following quads that need the same state: neighbours of 2 and 3 quads
        // become one call for 5.
        for (; !item.mesh && i < room_.order.size(); ++i) {
            const Item& next = room_.items[room_.order[i]];
            if (next.mesh || next.material != item.material || next.block != item.block ||
                next.texture != item.texture || next.pass != item.pass)
                break;
            quad += next.count / 4;
        }
        // A replacement draws a thing once, through the item of its first pass.
        if (replacement && item.pass > 0) continue;
        const ShaderRecipe& own = item.material->GetShader()->Recipe();
        if (sameType && !Replaces(replacement->Recipe(), own)) continue;
        const ShaderRecipe& recipe = replacement && !own.placesItself ? replacement->Recipe() : own;
        const ShaderPass* pass = &recipe.passes[static_cast<std::size_t>(item.pass)];
        if (replacement && own.placesItself) pass = &InOwnPlace(replacement->Recipe().passes[0], *pass);
        std::optional<Gpu::Lighting>& lighting = lights[item.layer];
        if (!lighting) lighting = FindLighting(item.layer);
        Gpu::SetLighting(*lighting);
        if (!Gpu::UsePass(recipe, *pass, *item.material, item.block, item.texture)) continue;
        if (item.mesh) {
            Gpu::SetWorld(room_.worlds[item.first].matrix, room_.worlds[item.first].ground);
            Gpu::Draw(*item.mesh);
        } else {
            Gpu::SetWorld({}, 0);
            Gpu::DrawQuads(firstQuad, quad - firstQuad);
        }
    }
}

}  // namespace engine
