#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

#include <string>
#include <vector>

namespace game {

/// Assembles a character from the part templates in its table. Unlike AvatarComponent it doesn't load assets, and it
/// can merge the parts into one mesh.
class CombinedMesh : public Component {
    DESCRIBE(CombinedMesh, Component)
public:
    struct ToCombineRow {
        DESCRIBE_RECORD(ToCombineRow)
        std::string Name;
        /// The part's template.
        Ref<SceneObject> GameObject;
        std::vector<Ref<Material>> OverrideMaterial;
        /// The part that the character currently has.
        Ref<SceneObject> CombinedMesh;
    };

    bool _CombineTo1Draw = false;
    std::vector<ToCombineRow> _toCombine;
    /// The path of a child that is switched off.
    std::string _toDelete;

    /// Rebuilds a row, or all for -1. The item at the data path gives the equipment's colour.
    void Refresh(int toRefreshIndex, const std::string& equipmentDataId);
    void SetToCombineGameObjectByRowName(std::string_view rowName, SceneObject* partTemplate,
                                         const std::string& equipmentDataId);
    void UpdateEquipmentColor(std::string_view rowName, int colorIndex);
    /// The part of each row, or null.
    std::vector<SceneObject*> meshes() const;

    /// Replaces the parts by one mesh on the character, which is drawn with the first part's material.
    void CombineMeshes1Draw(const std::vector<SceneObject*>& meshes) { Merge(meshes, true); }
    /// The same with a sub-mesh and material for each sub-mesh of a part.
    void CombineMeshesMultiDraw(const std::vector<SceneObject*>& meshes) { Merge(meshes, false); }
    static void SetRequiredCustomizationMeshProperties(SkinnedMeshRenderer& renderer);

    void OnCreated() override { Refresh(-1, ""); }
    void OnDestroyed() override;

private:
    int FindRow(std::string_view name) const;
    std::vector<bool> ChooseRows(int toRefreshIndex);
    void BuildRow(ToCombineRow& row, const std::vector<Ref<SceneObject>>& bonePool, const std::string& equipmentDataId);
    void ApplyColors(SceneObject& part, const std::string& equipmentDataId) const;
    void Merge(const std::vector<SceneObject*>& parts, bool asOneDraw);
    void RemoveMergedMesh();

    Ref<Mesh> mergedMesh;
};

/// A component of a part's template: sets matching templates for other rows.
class CombinedMeshExtender : public Component {
    DESCRIBE(CombinedMeshExtender, Component)
public:
    struct RowEntry {
        DESCRIBE_RECORD(RowEntry)
        std::string combineRowName;
        Ref<SceneObject> mesh;
    };
    std::vector<RowEntry> rowEntries;
};

/// The settings for baking the materials of several parts into one.
class CombinedMeshMaterialRenderer : public Component {
    DESCRIBE(CombinedMeshMaterialRenderer, Component)
public:
    Ref<Camera> m_Camera;
    std::vector<Ref<MeshRenderer>> m_RenderPlanes;
    Ref<Material> m_ResultingMaterial;

    void Activate() { GetSceneObject().SetActive(true); }
    void Deactivate() { GetSceneObject().SetActive(false); }
};

class CombinedMeshManager : public Component {
    DESCRIBE(CombinedMeshManager, Component)
public:
    std::vector<Ref<CombinedMeshMaterialRenderer>> m_Renderers;

    /// Null if there is none.
    static CombinedMeshManager* Instance();
    void OnStarted() override;
};

}  // namespace game
