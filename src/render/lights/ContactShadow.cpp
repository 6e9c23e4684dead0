#include "render/lights/ContactShadow.h"

#include "engine/base/Describe.h"
#include "engine/stage/Mesh.h"
#include "engine/stage/Renderer.h"
#include "render/lights/SoftDisc.h"
#include "render/post/ImagePass.h"

namespace game {

DESCRIBE_MEMBERS(ContactShadow, hipDegreeOffset, leftFootDegree, rightFootDegree, _TextureHip, _minSizeHip, _maxSizeHip,
                 _minYHip, _maxYHip, _TextureFoot, _minSizeFoot, _maxSizeFoot, _minYFoot, _maxYFoot, _yOffset)

constexpr Colour kShade{0, 0, 0, 0.5f};

void ContactShadow::OnCreated() {
    quad = &NewAsset<Mesh>("ContactShadow");
    quad->vertices = {
        {-0.5f, _yOffset, -0.5f}, {-0.5f, _yOffset, 0.5f}, {0.5f, _yOffset, -0.5f}, {0.5f, _yOffset, 0.5f}};
    quad->uvs = {{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    quad->SetTriangles({0, 1, 2, 2, 1, 3});
    hip = MakeBlob("Hips", "HipShadow", _TextureHip.Get(), _minSizeHip);
    rightFoot = MakeBlob("RightFoot", "RightFootShadow", _TextureFoot.Get(), _minSizeFoot);
    leftFoot = MakeBlob("LeftFoot", "LeftFootShadow", _TextureFoot.Get(), _minSizeFoot);
}

ContactShadow::Blob ContactShadow::MakeBlob(std::string_view boneName, const std::string& name, Texture* texture,
                                            float size) {
    SceneObject& character = GetSceneObject();
    SceneObject* bone = character.FindName(boneName);
    if (!bone) return {};
    Material& material = MakeMaterial("QZG/Misc/ContactShadow");
    material.SetMainTexture(texture ? texture : &GetSoftDisc());
    material.SetColour(kShade);
    material.Set("_Alpha", 0);
    material.Set("_Scale", Vec4(size, 1, size, 1));

    // Not below the bone, whose scale would shear it. The copy of a live character has the object already.
    SceneObject* object = character.FindPath(name);
    if (!object) object = &SceneObject::Create(name, &character);
    auto& renderer = object->GetOrAdd<MeshRenderer>();
    renderer.mesh = quad;
    renderer.sharedMaterials = {&material};
    renderer.castsShadows = false;
    return {bone, object, &material};
}

void ContactShadow::OnLateFrame() {
    const float lift = InverseLerp(_minYHip, _maxYHip, GetSceneObject().GetPosition().y);
    Place(hip, _minYHip, lift, Lerp(_minSizeHip, _maxSizeHip, lift), hipDegreeOffset);
    if (_ShadowQuality != eSHADOW_QUALITY::On) return;
    PlaceFoot(leftFoot, leftFootDegree);
    PlaceFoot(rightFoot, rightFootDegree);
}

void ContactShadow::PlaceFoot(const Blob& foot, float degrees) const {
    if (!foot.bone) return;
    const float lift = InverseLerp(_minYFoot, _maxYFoot, foot.bone->GetPosition().y);
    Place(foot, _minYFoot, lift, Lerp(_minSizeFoot, _maxSizeFoot, lift), degrees);
}

void ContactShadow::Place(const Blob& blob, float ground, float lift, float size, float degrees) {
    if (!blob.bone || !blob.object) return;
    const Vec3 position = blob.bone->GetPosition();
    const Quat turn = AngleAxis(blob.bone->GetLocalAngles().y + degrees, worldUp);
    const Vec3 scale(size, 1, size);
    blob.material->Set("_Obj2World", ToMatrix(position, turn, scale));
    blob.material->Set("_Alpha", 1 - lift);

    // The engine's own shader doesn't read the matrix, and needs the object in its place.
    blob.object->SetPosition({position.x, ground, position.z});
    blob.object->SetRotation(turn);
    blob.object->SetLocalScale(scale / glm::max(glm::abs(blob.object->GetParent()->GetScale()), 0.001f));
}

void ContactShadow::OnDestroyed() {
    for (const Blob* blob : {&hip, &leftFoot, &rightFoot}) {
        Destroy(blob->object.Get());
        Destroy(blob->material.Get());
    }
    Destroy(quad.Get());
}

}  // namespace game
