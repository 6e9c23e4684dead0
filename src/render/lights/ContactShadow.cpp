/*
 * Draws up to three flat quads from one shared mesh, one for each bone that is found. OnCreated
 * builds the mesh, and MakeBlob gives each shadow its own child object and material. Each late
 * frame then writes placement, size and opacity into those materials. The children, the materials
 * and the mesh are destroyed together with the component.
 */
#include "render/lights/ContactShadow.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Mesh.h"
#include "engine/stage/looks/Renderer.h"
#include "render/lights/SoftDisc.h"
#include "render/post/ImagePass.h"

namespace game {

DESCRIBE_MEMBERS(ContactShadow, hipDegreeOffset, leftFootDegree, rightFootDegree, _TextureHip, _minSizeHip, _maxSizeHip,
                 _minYHip, _maxYHip, _TextureFoot, _minSizeFoot, _maxSizeFoot, _minYFoot, _maxYFoot, _yOffset)

constexpr Colour kShade{0, 0, 0, 0.5f};

void ContactShadow::OnCreated() {
    quad = &NewAsset<Mesh>("ContactShadow");
    // The offset is baked into the vertices here, so a later change of _yOffset does not move the
    // existing quad.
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
    // The empty Blob marks a missing bone, and Place and PlaceFoot skip it.
    if (!bone) return {};
    Material& material = MakeMaterial("QZG/Misc/ContactShadow");
    material.SetMainTexture(texture ? texture : &GetSoftDisc());
    material.SetColour(kShade);
    // Keeps the shadow invisible until the first Place call sets its position and opacity.
    material.Set("_Alpha", 0);
    material.Set("_Scale", Vec4(size, 1, size, 1));

    // The shader places it by "_Obj2World", not by this object. The copy of a live character has the object already.
    SceneObject* object = character.FindPath(name);
    if (!object) object = &SceneObject::Create(name, &character);
    auto& renderer = object->GetOrAdd<MeshRenderer>();
    renderer.mesh = quad;
    renderer.sharedMaterials = {&material};
    renderer.castsShadows = false;
    return {bone, object, &material};
}

void ContactShadow::OnLateFrame() {
    // The height is that of this object, not of the hip bone. With the default ranges, y = 0.5
    // gives a lift of 0.25, a size of 2.5 and an alpha of 0.75.
    const float lift = InverseLerp(_minYHip, _maxYHip, GetSceneObject().GetPosition().y);
    Place(hip, lift, Lerp(_minSizeHip, _maxSizeHip, lift), hipDegreeOffset);
    if (_ShadowQuality != eSHADOW_QUALITY::On) return;
    PlaceFoot(leftFoot, leftFootDegree);
    PlaceFoot(rightFoot, rightFootDegree);
}

void ContactShadow::PlaceFoot(const Blob& foot, float degrees) const {
    // Place has the same test, but the bone's height is already read before that call.
    if (!foot.bone) return;
    const float lift = InverseLerp(_minYFoot, _maxYFoot, foot.bone->GetPosition().y);
    Place(foot, lift, Lerp(_minSizeFoot, _maxSizeFoot, lift), degrees);
}

void ContactShadow::Place(const Blob& blob, float lift, float size, float degrees) {
    if (!blob.bone) return;
    // Only the yaw is taken from the bone, so the quad stays level however the bone tilts.
    const Quat turn = AngleAxis(blob.bone->GetLocalAngles().y + degrees, worldUp);
    // The y scale of 1 leaves the baked height offset unchanged at every size.
    blob.material->Set("_Obj2World", ToMatrix(blob.bone->GetPosition(), turn, {size, 1, size}));
    blob.material->Set("_Alpha", 1 - lift);
}

void ContactShadow::OnDestroyed() {
    for (const Blob* blob : {&hip, &leftFoot, &rightFoot}) {
        Destroy(blob->object.Get());
        Destroy(blob->material.Get());
    }
    Destroy(quad.Get());
}

}  // namespace game
