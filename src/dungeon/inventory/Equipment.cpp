/*
 * Turns an equipment model into meshes on a character. Creating a piece only stores the model, the
 * parent and the gender; InstantiateModel clones the prefabs, and AssignBones calls it when
 * needed. Attach and the dyes only affect meshes that exist at the time of the call, so they have
 * to come later. Skinned meshes are tied to the character's skeleton by the names of their bones,
 * while other meshes just follow the object to which they are attached. Destroy removes the
 * meshes, after which the piece can be instantiated again.
 */
#include "dungeon/inventory/Equipment.h"

#include "core/runtime/Debug.h"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/items/ItemCatalogs.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

/// The root of the bones for which equipment is made. The rigs of both genders have it.
static constexpr std::string_view kRootBoneName = "h_male_rr";

// Gives null if there is no item, or if its model or art is missing.
std::shared_ptr<Equipment> Equipment::CreateEquipment(SceneObject& parent, std::shared_ptr<ItemInstance> item,
                                                      eGender gender) {
    const ItemModel* itemModel = item ? item->Model() : nullptr;
    if (!itemModel || !itemModel->itemArt) return nullptr;
    // The overload for a model always returns a piece, so it needs no check.
    auto piece = CreateEquipment(parent, *itemModel->itemArt, gender);
    piece->Item = std::move(item);
    return piece;
}

std::shared_ptr<Equipment> Equipment::CreateEquipment(SceneObject& parent, EquipmentModel& model, eGender gender) {
    return model.IsWeapon() ? CreateWeapon(parent, model) : CreateArmor(parent, model, gender);
}

std::shared_ptr<Equipment> Equipment::CreateWeapon(SceneObject& parent, EquipmentModel& model) {
    // The prefabs of weapons do not depend on the gender, but their icon is looked up with this
    // value.
    return std::make_shared<Equipment>(parent, model, eGender::Male);
}

std::shared_ptr<Equipment> Equipment::CreateArmor(SceneObject& parent, EquipmentModel& model, eGender gender) {
    return std::make_shared<Equipment>(parent, model, gender);
}

std::shared_ptr<Equipment> Equipment::CreateArmor(SceneObject& parent, std::string_view modelName, eGender gender) {
    // An unknown name gives null instead of a piece.
    EquipmentModel* model = EquipmentCatalog::Instance().GetModel(modelName);
    return model ? CreateArmor(parent, *model, gender) : nullptr;
}

Equipment::Equipment(SceneObject& parent, EquipmentModel& model, eGender gender)
    : model(&model), parent(&parent), gender(gender) {}

std::string Equipment::IconName() const {
    return model->GetIconNameForGender(gender);
}

Equipment::eSlot Equipment::Slot() const {
    return model->slot;
}

eClassSet Equipment::Class() const {
    const ItemModel* itemModel = Item ? Item->Model() : nullptr;
    const auto classes = itemModel ? static_cast<int32_t>(itemModel->classRequirement) : 0;
    // Only classes allowed by both the art and the item remain: bits 6 and 3 give 2. Without an
    // item the result is 0.
    return static_cast<eClassSet>(static_cast<int32_t>(model->availableClass) & classes);
}

bool Equipment::IsHair() const {
    return model->isHair;
}

std::string Equipment::ToString() const {
    return model->equipmentName;
}

void Equipment::InstantiateModel() {
    // The prefabs are cloned once, until Destroy resets the flag.
    if (std::exchange(isInstantiated, true)) return;
    if (model->IsWeapon()) {
        meshes = MakeMeshes(model->RightHandPrefab());
        leftHandMeshes = MakeMeshes(model->LeftHandPrefab());
    } else {
        meshes = MakeMeshes(model->GetPrefabForGender(gender));
    }
}

// Clones the prefab, moves each object with a renderer directly below the parent, and discards the
// rest of the clone. Without a prefab or a parent there are no meshes.
std::vector<Equipment::Mesh> Equipment::MakeMeshes(SceneObject* prefab) const {
    if (!prefab || !parent) return {};
    SceneObject& instance = Clone(*prefab, parent.Get());
    std::vector<Mesh> made;
    for (auto* skinned : instance.GetAllBelow<SkinnedMeshRenderer>()) {
        Mesh mesh{skinned};
        // The name of the prefab's own root bone does not matter, only that it has one.
        if (skinned->rootBone) mesh.rootBoneName = kRootBoneName;
        // Names are kept because the clone's own bones are replaced by those of the character. A
        // missing bone still takes its place, so that the order matches that of the renderer.
        for (const Ref<SceneObject>& bone : skinned->bones) mesh.boneNames.push_back(bone ? bone->GetName() : "");
        made.push_back(std::move(mesh));
    }
    for (auto* still : instance.GetAllBelow<MeshRenderer>()) made.push_back({still});

    bool keepsRoot = false;
    for (const Mesh& mesh : made) {
        SceneObject& object = mesh.renderer->GetSceneObject();
        // The renderer may sit on the root of the clone itself, which then must not be destroyed.
        keepsRoot |= &object == &instance;
        object.SetParent(parent.Get());
        object.SetLocalPosition(Vec3(0));
        object.SetLocalRotation(Quat(1, 0, 0, 0));
        object.SetLocalScale(Vec3(1));
        // The mesh stays hidden until Attach decides whether it is visible.
        object.SetActive(false);
    }
    if (!keepsRoot) engine::Destroy(&instance);
    return made;
}

std::vector<Equipment::Mesh> Equipment::AllMeshes() const {
    std::vector<Mesh> all = meshes;
    all.insert(all.end(), leftHandMeshes.begin(), leftHandMeshes.end());
    // Renderers may have been destroyed together with the character. The callers rely on this and
    // use the renderers without a check.
    std::erase_if(all, [](const Mesh& mesh) { return !mesh.renderer; });
    return all;
}

// Looks up all bones before it changes the renderer, so that after a failure the mesh keeps its
// previous bones. A mesh without a skin needs none and succeeds.
bool Equipment::Mesh::AssignBones(SceneObject& root) const {
    auto* skinned = dynamic_cast<SkinnedMeshRenderer*>(renderer.Get());
    if (!skinned) return true;
    const std::string& name = renderer->GetSceneObject().GetName();
    // Without a root bone, the bones are searched from the character's root.
    SceneObject* skeleton = rootBoneName.empty() ? &root : GameUtils::SearchHierarchyForBone(&root, rootBoneName);
    if (!skeleton) {
        QZ::Debug::LogError("Object: {0} can not find the root bone: {1} in hierarchy: {2}", name, rootBoneName,
                            root.GetName());
        return false;
    }
    std::vector<Ref<SceneObject>> bones;
    for (const std::string& boneName : boneNames) {
        SceneObject* bone = GameUtils::SearchHierarchyForBone(skeleton, boneName);
        if (!bone) {
            QZ::Debug::LogError("Object: {0} can not find the bone: {1} in hierarchy: {2}", name, boneName,
                                skeleton->GetName());
            return false;
        }
        bones.emplace_back(bone);
    }
    skinned->rootBone = skeleton;
    skinned->bones = std::move(bones);
    return true;
}

bool Equipment::AssignBones(SceneObject* root) {
    if (!root) return false;
    if (boneRoot == root) return true;
    InstantiateModel();
    // Forgotten before the attempt, so that after a failure even the previous root is assigned
    // anew.
    boneRoot = nullptr;
    const std::vector<Mesh> all = AllMeshes();
    // A piece without meshes counts as a failure. The search stops at the first mesh that fails,
    // when earlier ones may already use the new bones.
    const bool succeeds =
        !all.empty() && std::ranges::all_of(all, [&](const Mesh& mesh) { return mesh.AssignBones(*root); });
    if (succeeds) boneRoot = root;
    return succeeds;
}

void Equipment::Attach(SceneObject* body, SceneObject* rightHand, SceneObject* leftHand, bool isVisible) {
    visible = isVisible;
    const auto attach = [&](const std::vector<Mesh>& parts, SceneObject* place) {
        for (const Mesh& mesh : parts) {
            if (!mesh.renderer) continue;
            SceneObject& object = mesh.renderer->GetSceneObject();
            object.SetActive(visible);
            object.SetParent(place);
            // The parent comes first, because these values are relative to it.
            object.SetLocalPosition(Vec3(0));
            object.SetLocalRotation(Quat(1, 0, 0, 0));
            object.SetLocalScale(Vec3(Scale));
        }
    };
    // On a rig without hand points, weapons are attached to its root.
    attach(meshes, model->IsWeapon() && rightHand ? rightHand : body);
    // Only weapons have meshes for the left hand, so there is no need to ask for the kind of
    // equipment.
    attach(leftHandMeshes, leftHand ? leftHand : body);
}

void Equipment::SetCurrentSkin(DyeModel* dye) {
    if (currentSkin == dye) return;
    currentSkin = dye;
    Dye(dye, EquipmentSwapSystem::SkinProperty);
}

void Equipment::SetCurrentPrimary(DyeModel* dye) {
    if (currentPrimary == dye) return;
    currentPrimary = dye;
    Dye(dye, EquipmentSwapSystem::PrimaryDyeProperty);
}

void Equipment::Dye(const DyeModel* dye, std::string_view property) {
    Texture* gradient = dye ? dye->GradientMap() : nullptr;
    // Without a gradient, the meshes keep the colours they have.
    if (!gradient) return;
    for (const Mesh& mesh : AllMeshes()) EquipmentSwapSystem::SetGradient(*mesh.renderer, property, *gradient);
}

std::vector<SceneObject*> Equipment::GetGameObjects() const {
    std::vector<SceneObject*> objects;
    for (const Mesh& mesh : AllMeshes()) objects.push_back(&mesh.renderer->GetSceneObject());
    return objects;
}

void Equipment::SetGameObjectLayer(int layer) const {
    for (SceneObject* object : GetGameObjects()) object->SetLayer(layer);
}

std::vector<StatModifier> Equipment::GetCombinedModifiers() const {
    // The modifiers belong to the item; a piece made from a model alone has none.
    return Item ? Item->GetCombinedModifiers() : std::vector<StatModifier>();
}

void Equipment::Destroy() {
    for (SceneObject* object : GetGameObjects()) engine::Destroy(object);
    meshes.clear();
    leftHandMeshes.clear();
    // Together with the cleared boneRoot, this lets AssignBones build the meshes again, even for
    // the same character.
    isInstantiated = false;
    boneRoot = nullptr;
}

}  // namespace game
