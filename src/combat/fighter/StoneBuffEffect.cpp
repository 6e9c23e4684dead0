/*
 * Fades a fighter to stone and back by writing material values and the animator's speed.
 * StartLerpIn stores the fighter's own look, then Update runs LerpIn and LerpOut, which turn the
 * elapsed time into a weight and hand it to Blend. The two optional start times are the state: a
 * blend runs while its start time is set, and Advance clears it at the end. Blend computes from
 * the stored look, so that look has to be stored before the first blend.
 */
#include "combat/fighter/StoneBuffEffect.h"

#include "combat/fighter/Combatant.h"
#include "engine/frame/Clock.h"
#include "render/settings/RenderSettingsManager.h"

namespace game {

static std::vector<Material*> MaterialsOf(const Combatant& fighter) {
    std::vector<Material*> materials;
    // A material shared by two skins is listed twice. Blend then writes the same result twice, as
    // it starts from stored values and not from current ones.
    for (auto* skin : fighter.GetSceneObject().GetAllBelow<SkinnedMeshRenderer>())
        std::ranges::copy(skin->GetMaterials(), std::back_inserter(materials));
    // Callers dereference every entry, so empty slots have to go.
    std::erase(materials, nullptr);
    return materials;
}

/// The progress of a blend, from 0 to 1. Clears startTime when the blend is finished.
static float Advance(std::optional<double>& startTime, float seconds) {
    // With a start at 10 s and a length of 2 s, a clock of 10.5 s gives 0.25. A length of zero or
    // less finishes at once and avoids the division.
    const float progress = seconds > 0 ? Clamp01(float(GetClock().time - *startTime) / seconds) : 1;
    // The exact comparison works because Clamp01 yields exactly 1 at or past the end. The caller
    // still blends with this last value, so the end look is applied once before the updates stop.
    if (progress == 1) startTime.reset();
    return progress;
}

StoneBuffEffect::StoneBuffEffect(std::optional<BuffEventProperties> props) : BuffEffect(std::move(props)) {
    // Reads the base class's member, since the parameter has already been moved from.
    if (EventProps) EffectLerpInTotalTime = EventProps->_lastFrame;
}

void StoneBuffEffect::StartLerpIn(Combatant& cb) {
    // While the fighter still turns back from stone, its materials don't have its own values.
    if (!IsLerpingOutEffect()) RememberOwnLook(cb);
    EffectLerpOutStartTime.reset();
    BuffEffect::StartLerpIn(cb);
}

void StoneBuffEffect::StartLerpOut(Combatant& cb) {
    EffectLerpInStartTime.reset();
    BuffEffect::StartLerpOut(cb);
}

void StoneBuffEffect::Update(Combatant& cb) {
    LerpIn(cb);
    LerpOut(cb);
}

void StoneBuffEffect::LerpIn(Combatant& cb) {
    if (IsLerpingInEffect()) Blend(cb, Advance(EffectLerpInStartTime, EffectLerpInTotalTime));
}

void StoneBuffEffect::LerpOut(Combatant& cb) {
    // Runs the weight from 1 down to 0, so the last step writes the fighter's own values back.
    if (IsLerpingOutEffect()) Blend(cb, 1 - Advance(EffectLerpOutStartTime, EffectLerpOutTotalTime));
}

void StoneBuffEffect::RememberOwnLook(Combatant& cb) {
    // Stored ahead of the early return, so a fighter without materials also gets its speed back.
    m_animator_speed = cb.GetAnimator().speed;
    const std::vector<Material*> materials = MaterialsOf(cb);
    if (materials.empty()) return;
    // The first material supplies these four values for the whole fighter, and Blend writes them
    // to all materials. Only the specular values are kept for each material.
    const Material& first = *materials.front();
    m_grayscale = first.Get("_GrayScale", 0.f);
    m_constract = first.Get("_ContrastIntansity", 1.f);
    m_brightness = first.Get("_Brightness", 0.f);
    m_finalcolor = first.Get("_FinalColor", Colour{1, 1, 1, 0});
    speculars.clear();
    for (Material* material : materials)
        speculars[material] = {material->Get("_SpecularIntensity", 0.f),
                               material->Get("_SpecularGlossModulation", 0.f)};
}

void StoneBuffEffect::Blend(Combatant& cb, float weight) const {
    // A speed of 1 at weight 0.25 becomes 0.75, and at weight 1 the animation stands still. This
    // happens even if there are no render settings.
    cb.GetAnimator().speed = Lerp(m_animator_speed, 0, weight);
    const auto* settings = RenderSettingsManager::Instance();
    if (!settings) return;
    const RenderLook& stone = settings->GetCurrentRenderSettings();
    for (Material* material : MaterialsOf(cb)) {
        material->Set("_GrayScale", Lerp(m_grayscale, stone.CharactorGrayScale, weight));
        material->Set("_ContrastIntansity", Lerp(m_constract, stone.CharactorContrast, weight));
        material->Set("_Brightness", Lerp(m_brightness, stone.CharactorBrightness, weight));
        material->Set("_FinalColor", Lerp(m_finalcolor, stone.CharactorFinalColor, weight));
        const auto own = speculars.find(material);
        // A material that the fighter got after its look was stored has no specular values to
        // return to, so these stay untouched.
        if (own == speculars.end()) continue;
        material->Set("_SpecularIntensity", Lerp(own->second.intensity, stone.CharactorSpecularIntensity, weight));
        material->Set("_SpecularGlossModulation", Lerp(own->second.gloss, stone.CharactorSpecularGloss, weight));
    }
}

}  // namespace game
