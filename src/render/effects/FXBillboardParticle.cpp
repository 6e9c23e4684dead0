/*
 * Rebuilds one mesh each late frame from the particles of the system on the same object, and shows
 * it through a child's renderer.
 */
#include "render/effects/FXBillboardParticle.h"

#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

DESCRIBE_MEMBERS(FXBillboardParticle)

void FXBillboardParticle::OnEnabled() {
    // A copy of a live effect has the child already.
    SceneObject* quads = GetSceneObject().FindPath("Particle");
    if (!quads) quads = &SceneObject::Create("Particle", &GetSceneObject());
    m_Renderer = &quads->GetOrAdd<MeshRenderer>();
}

void FXBillboardParticle::OnLateFrame() {
    const SceneObject& object = GetSceneObject();
    const auto* system = object.Get<ParticleSystem>();
    if (!system || !m_Renderer || !BeginQuads(*m_Renderer)) return;
    const Camera* camera = Camera::GetMain();
    const Vec3 toViewer = -(camera ? camera->GetSceneObject().GetForward() : worldForward);
    // The vertices are local to this object, so particles simulated in world space are first taken
    // back through its inverse matrix.
    const Mat4 toLocal = system->staysInWorld ? glm::inverse(object.GetMatrix()) : Mat4(1);
    for (const Particle& particle : system->GetParticles()) {
        // The reversed bounds turn remaining life into age: 0.5 left of 2 seconds gives 0.75.
        const float age = InverseLerp(particle.startLifetime, 0, particle.remainingLifetime);
        const Mat4 place = ToMatrix(particle.position, AngleAxis(particle.rotation, toViewer), Vec3(particle.size));
        // The frame count covers the whole tile grid, so it plays once in a particle's life.
        AddQuad(toLocal * place, age, TileX * TileY, particle.colour);
    }
}

}  // namespace game
