/*
 * Builds a character from part templates and can fuse the parts into one skinned mesh. Refresh
 * drives the work: it chooses the rows to rebuild, drops an earlier merged mesh, collects the
 * character's bones, clones each chosen template and points its first skin at the bones of the
 * same names. If merging is on, the parts' meshes are then appended into one and the parts are
 * destroyed, so the next refresh has to rebuild every row. Bones are matched by name, so templates
 * and skeleton must agree on the names.
 */
#include "characters/looks/CombinedMesh.h"

#include "characters/looks/ColorCustomization.h"
#include "characters/looks/lookups/HeroEquipmentDataLookup.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/looks/Mesh.h"

#include <algorithm>
#include <ranges>

namespace game {

using ToCombineRow = CombinedMesh::ToCombineRow;
using RowEntry = CombinedMeshExtender::RowEntry;

DESCRIBE_MEMBERS(ToCombineRow, Name, GameObject, OverrideMaterial, CombinedMesh)
DESCRIBE_MEMBERS(CombinedMesh, _CombineTo1Draw, _toCombine, _toDelete)
DESCRIBE_MEMBERS(RowEntry, combineRowName, mesh)
DESCRIBE_MEMBERS(CombinedMeshExtender, rowEntries)
DESCRIBE_MEMBERS(CombinedMeshMaterialRenderer, m_Camera, m_RenderPlanes, m_ResultingMaterial, Activate, Deactivate)
DESCRIBE_MEMBERS(CombinedMeshManager, m_Renderers)

namespace {

using BonePool = std::vector<Ref<SceneObject>>;

Global<Ref<CombinedMeshManager>> manager;

// Adds the object itself and its active descendants, parents first. An inactive child is left out
// with everything below it.
void CollectBones(SceneObject& object, BonePool& pool) {
    pool.push_back(&object);
    for (SceneObject* child : object.GetChildren()) {
        if (child->IsActive()) CollectBones(*child, pool);
    }
}

SceneObject* FindNamesake(const BonePool& pool, const Ref<SceneObject>& bone) {
    for (const auto& candidate : pool) {
        if (bone && candidate && candidate->GetName() == bone->GetName()) return candidate.Get();
    }
    return nullptr;
}

// Stored indices start at 1, and 0 or less means no choice: 3 becomes preset 2, while 0 and -5
// become -1, which ApplyColor skips.
int GetPresetIndex(const std::string& path) {
    return std::max(DataLookup::GetLookupData<int32_t>(path), 0) - 1;
}

/// Appends an array with an entry for each vertex, or default values for a part without the array.
template <class T>
void AppendPerVertex(std::vector<T>& all, const std::vector<T>& part, size_t vertexCount, const T& missing) {
    all.insert(all.end(), part.begin(), part.end());
    all.resize(vertexCount, missing);
}

void AppendMesh(Mesh& merged, const Mesh& part, size_t boneCount) {
    const auto firstVertex = static_cast<int>(merged.vertices.size());
    // Bones so far equal bind poses so far, because each append ends by resizing the poses to the
    // bone count. After a part with 3 bones, bone 0 of the next part becomes 3.
    const auto firstBone = static_cast<int>(merged.bindPoses.size());
    merged.vertices.insert(merged.vertices.end(), part.vertices.begin(), part.vertices.end());
    const size_t count = merged.vertices.size();
    AppendPerVertex(merged.normals, part.normals, count, worldUp);
    AppendPerVertex(merged.uvs, part.uvs, count, Vec2(0));
    AppendPerVertex(merged.colours, part.colours, count, Colour::white);
    AppendPerVertex(merged.boneWeights, part.boneWeights, count, {});
    for (auto& weights : merged.boneWeights | std::views::drop(firstVertex)) {
        for (int& bone : weights.bones) bone += firstBone;
    }
    merged.bindPoses.insert(merged.bindPoses.end(), part.bindPoses.begin(), part.bindPoses.end());
    merged.bindPoses.resize(boneCount, Mat4(1));
    for (const auto& triangles : part.subMeshes) {
        // The corner indices count from the part's first vertex, so with 100 vertices already
        // merged, corner 4 becomes 104.
        for (int& corner : merged.subMeshes.emplace_back(triangles)) corner += firstVertex;
    }
}

}  // namespace

int CombinedMesh::FindRow(std::string_view name) const {
    const auto found = std::ranges::find(_toCombine, name, &ToCombineRow::Name);
    return found == _toCombine.end() ? -1 : static_cast<int>(found - _toCombine.begin());
}

std::vector<bool> CombinedMesh::ChooseRows(int toRefreshIndex) {
    // After a merge, the parts of all rows must be created again.
    std::vector<bool> chosen(_toCombine.size(), toRefreshIndex == -1 || mergedMesh);
    if (toRefreshIndex >= 0 && toRefreshIndex < std::ssize(chosen)) chosen[toRefreshIndex] = true;
    for (const ToCombineRow& row : _toCombine) {
        const auto* extender = row.GameObject ? row.GameObject->Get<CombinedMeshExtender>() : nullptr;
        if (!extender) continue;
        for (const RowEntry& entry : extender->rowEntries) {
            const int index = FindRow(entry.combineRowName);
            if (index < 0) continue;
            _toCombine[index].GameObject = entry.mesh;
            chosen[index] = true;
        }
    }
    return chosen;
}

void CombinedMesh::Refresh(int toRefreshIndex, const std::string& equipmentDataId) {
    SceneObject& character = GetSceneObject();
    // This must precede RemoveMergedMesh, since ChooseRows checks for the merged mesh to decide
    // whether every part has to be rebuilt.
    const std::vector<bool> chosen = ChooseRows(toRefreshIndex);
    if (SceneObject* unwanted = _toDelete.empty() ? nullptr : character.FindPath(_toDelete)) unwanted->SetActive(false);
    RemoveMergedMesh();

    // The unwanted child is already inactive here, so its bones stay out of the pool. The new
    // clones don't exist yet, so their own skeletons can't be matched either.
    BonePool bonePool;
    CollectBones(character, bonePool);
    for (size_t i = 0; i < _toCombine.size(); ++i) {
        if (chosen[i] && _toCombine[i].GameObject) BuildRow(_toCombine[i], bonePool, equipmentDataId);
    }
    if (_CombineTo1Draw) CombineMeshes1Draw(meshes());
    // New parts bring materials without the current brightness, which CharacterColorScale would
    // otherwise write only when the value changes.
    character.Send("ForceUpdateColorScale");
}

void CombinedMesh::BuildRow(ToCombineRow& row, const BonePool& bonePool, const std::string& equipmentDataId) {
    if (row.CombinedMesh) Destroy(row.CombinedMesh.Get());
    SceneObject& part = Clone(*row.GameObject, &GetSceneObject());
    part.SetActive(true);
    row.CombinedMesh = &part;
    const auto skins = part.GetAllBelow<SkinnedMeshRenderer>();
    if (skins.empty()) return;

    for (SkinnedMeshRenderer* skin : skins) {
        skin->receivesShadows = false;
        if (row.OverrideMaterial.empty()) continue;
        // Overrides replace the materials one for one when the counts match. Otherwise the skin
        // gets just the first: 2 overrides on a skin with 3 materials leave it with 1.
        if (row.OverrideMaterial.size() == skin->sharedMaterials.size()) skin->sharedMaterials = row.OverrideMaterial;
        else skin->sharedMaterials = {row.OverrideMaterial.front()};
    }
    // The tints follow the overrides, so they reach the final materials, and come before the skin
    // moves out from below the part, where ColorCustomization searches.
    ApplyColors(part, equipmentDataId);

    SkinnedMeshRenderer& skin = *skins.front();
    for (const auto& ownBone : std::exchange(skin.bones, {})) {
        if (SceneObject* bone = FindNamesake(bonePool, ownBone)) skin.bones.push_back(bone);
    }
    skin.rootBone = FindNamesake(bonePool, skin.rootBone);
    // Only the first skin's object is kept. It is moved to the character before the rest of the
    // clone is destroyed.
    row.CombinedMesh = &skin.GetSceneObject();
    row.CombinedMesh->SetParent(&GetSceneObject());
    if (row.CombinedMesh != &part) Destroy(&part);
}

void CombinedMesh::ApplyColors(SceneObject& part, const std::string& equipmentDataId) const {
    auto* colours = part.Get<ColorCustomization>();
    if (!colours) return;
    if (GetSceneObject().Get<HeroEquipmentDataLookup>()) {
        const int equipment = equipmentDataId.empty() ? colours->m_EquipmentColorIndex
                                                      : GetPresetIndex(equipmentDataId + ".equipmentColorIndex");
        colours->SetCharacterColor(GetPresetIndex("heroStats.skinColorIndex"),
                                   GetPresetIndex("heroStats.hairColorIndex"),
                                   GetPresetIndex("heroStats.eyesColorIndex"), equipment);
    }
    colours->ApplyColor();
}

void CombinedMesh::SetToCombineGameObjectByRowName(std::string_view rowName, SceneObject* partTemplate,
                                                   const std::string& equipmentDataId) {
    const int index = FindRow(rowName);
    if (index < 0) return;
    _toCombine[index].GameObject = partTemplate;
    Refresh(index, equipmentDataId);
}

void CombinedMesh::UpdateEquipmentColor(std::string_view rowName, int colorIndex) {
    // If a name occurs twice, the last row is tinted, whereas FindRow takes the first.
    for (const ToCombineRow& row : _toCombine | std::views::reverse) {
        if (row.Name == rowName) return ColorCustomization::ApplyEquipmentColor(row.CombinedMesh.Get(), colorIndex);
    }
}

std::vector<SceneObject*> CombinedMesh::meshes() const {
    std::vector<SceneObject*> parts;
    for (const ToCombineRow& row : _toCombine) parts.push_back(row.CombinedMesh.Get());
    return parts;
}

void CombinedMesh::Merge(const std::vector<SceneObject*>& parts, bool asOneDraw) {
    RemoveMergedMesh();
    mergedMesh = &NewAsset<Mesh>(GetName());
    auto& merged = GetSceneObject().Add<SkinnedMeshRenderer>();
    merged.mesh = mergedMesh;
    merged.rootBone = &GetSceneObject();
    SetRequiredCustomizationMeshProperties(merged);

    BonePool bonePool;
    CollectBones(GetSceneObject(), bonePool);
    for (SceneObject* part : parts) {
        const auto* skin = part ? part->GetBelow<SkinnedMeshRenderer>() : nullptr;
        if (!skin || !skin->mesh) continue;
        // A bone without a namesake is still added as null, so that the list keeps step with the
        // part's bone indices.
        for (const auto& bone : skin->bones) merged.bones.push_back(FindNamesake(bonePool, bone));
        AppendMesh(*mergedMesh, *skin->mesh, merged.bones.size());
        const Ref<Material> material = skin->sharedMaterials.empty() ? nullptr : skin->sharedMaterials.front();
        // The resize fills only the new slots: after a part with 2 sub-meshes, one with 1 sub-mesh
        // puts its material in slot 2.
        merged.sharedMaterials.resize(mergedMesh->subMeshes.size(), material);
        Destroy(part);
    }
    if (!asOneDraw) return;
    mergedMesh->SetTriangles(mergedMesh->GetTriangles());
    merged.sharedMaterials.resize(1);
}

// Takes the skinned renderer on the character object itself for the merged one, so that object
// mustn't carry another. The parts' renderers sit on child objects.
void CombinedMesh::RemoveMergedMesh() {
    if (auto* merged = GetSceneObject().Get<SkinnedMeshRenderer>()) DestroyNow(merged);
    if (mergedMesh) DestroyNow(mergedMesh.Get());
}

void CombinedMesh::OnDestroyed() {
    if (mergedMesh) Destroy(mergedMesh.Get());
}

void CombinedMesh::SetRequiredCustomizationMeshProperties(SkinnedMeshRenderer& renderer) {
    renderer.castsShadows = false;
    renderer.receivesShadows = false;
    renderer.usesLightProbes = false;
    renderer.alwaysUpdates = true;
}

CombinedMeshManager* CombinedMeshManager::Instance() {
    return manager->Get();
}

// A manager that starts later replaces the earlier one.
void CombinedMeshManager::OnStarted() {
    *manager = this;
}

}  // namespace game
