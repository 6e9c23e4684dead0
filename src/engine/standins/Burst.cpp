/*
 * Builds an effect's template tree from nothing but its name. The name picks the colour, the scale
 * and whether the sparks go on; the root object then carries the flash and a child carries the
 * sparks. Both start from the same one-shot settings in AddParticles and override what differs.
 */
#include "engine/standins/Burst.h"

#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/standins/Palette.h"

namespace engine {

namespace {

const AssetRule bursts("StandIns/Effects/*",
                       [](const std::string& path) { return std::make_unique<ObjectTemplate>(MakeBurst(path)); });

// The first list that matches decides, so "fire_hit" gets the fire colour and not that of "hit".
// Names without a match get a colour from their seed.
Colour ColourOf(std::string_view name) {
    if (Mentions(name, {"heal", "zhiliao", "nature", "revive"})) return Rgb(0x62f07a);
    if (Mentions(name, {"fire", "huo", "crit"})) return Rgb(0xff6a2a);
    if (Mentions(name, {"ice", "shui", "mana"})) return Rgb(0x52b8ff);
    if (Mentions(name, {"gold", "reward", "treasure", "baoxiang", "hit"})) return Rgb(0xffd23c);
    return BrightColour(SeedOf(name));
}

// Emits nothing by itself: the rate is 0, so the caller has to set a burst or a rate.
ParticleSystem& AddParticles(SceneObject& object, const Colour& colour) {
    object.Add<ParticleRenderer>();
    auto& system = object.Add<ParticleSystem>();
    system.loops = false;
    system.duration = 0.05f;
    system.emissionRate = 0;
    system.scaling = ParticleScaling::Hierarchy;
    system.startColour = colour;
    return system;
}

}  // namespace

SceneObject& MakeBurst(std::string_view path) {
    const std::string name = NameInPath(path);
    const Colour colour = ColourOf(name);
    // Lengths on a screen are design units.
    const float unit = Mentions(name, {"_ui_"}) ? 100 : 1;
    const bool lasts = Mentions(name, {"loop", "halo", "marker"});
    SceneObject& effect = SceneObject::CreateTemplate(name);

    ParticleSystem& flash = AddParticles(effect, Lerp(colour, Colour::white, 0.45f));
    flash.burst = 2;
    flash.startLifetime = 0.3f;
    flash.startSpeed = 0;
    flash.startSize = 1.5f * unit;
    flash.endSize = 2;
    flash.endOpacity = 0;

    SceneObject& fountain = SceneObject::Create("Sparks", &effect);
    // Tips the forward axis upwards, so that lasting sparks rise. The flash stays on the untilted
    // parent.
    fountain.SetLocalAngles({-90, 0, 0});
    ParticleSystem& sparks = AddParticles(fountain, colour);
    // Lasting sparks live for 1 second at 14 per second, so about 14 are in the air at once.
    // Otherwise 16 fly out together and are gone after 0.45 seconds.
    sparks.loops = lasts;
    sparks.burst = lasts ? 1 : 16;
    sparks.emissionRate = lasts ? 14 : 0;
    sparks.spread = lasts ? 35 : 180;
    sparks.startLifetime = lasts ? 1 : 0.45f;
    sparks.startSpeed = (lasts ? 1.4f : 4.2f) * unit;
    sparks.startSize = 0.5f * unit;
    sparks.endSize = 0.15f;
    return effect;
}

}  // namespace engine
