/*
 * Collects copied materials and meshes whose makers are gone or have replaced them, and destroys
 * them once no renderer or filter refers to them. Leave only notes a copy; Sweep does the search.
 */
#include "engine/render/PrivateCopies.h"

#include <unordered_set>

#include "engine/render/MeshRenderer.h"

namespace engine {
namespace {
std::vector<AnyHandle>& LeftBehind() {
    static std::vector<AnyHandle>& copies = *new std::vector<AnyHandle>;
    return copies;
}
}  // namespace

void PrivateCopies::Leave(AnyHandle copy) {
    if (copy) LeftBehind().push_back(copy);
}

void PrivateCopies::Sweep() {
    std::vector<AnyHandle>& copies = LeftBehind();
    if (copies.empty()) return;
    std::unordered_set<const Object*> used;
    for (const Renderer* renderer : FindObjects<Renderer>())
        for (const Handle<Material>& material : renderer->SharedMaterials()) used.insert(material.Get());
    // Gathered for the whole sweep first, so each copy costs one lookup.
    for (const MeshFilter* filter : FindObjects<MeshFilter>()) used.insert(filter->SharedMesh());
    std::erase_if(copies, [&](AnyHandle copy) {
        if (copy && used.count(copy.Peek())) return false;
        DestroyImmediate(copy);
        return true;
    });
}

}  // namespace engine
