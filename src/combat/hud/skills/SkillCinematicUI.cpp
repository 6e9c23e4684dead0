/*
 * Runs the close-up that precedes a skill. Play picks the character's settings, keeps the callback
 * and opens the screen; OnAddToStack then loads two textures, fills the widgets, restarts the
 * tweens and times the closing. OnRemoveFromStack undoes this and calls back last. The texture and
 * sound names are computed from current and move, so they hold only between Play and removal. The
 * textures themselves are released in OnDestroyed, from the names gathered in toUnload.
 */
#include "combat/hud/skills/SkillCinematicUI.h"

#include "combat/hud/Easing.h"
#include "content/bundles/TextureManager.h"
#include "content/texts/Languages.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SkillCinematicSettings, characterTex, skillTex, duration, fx, audioEventPrefix)
DESCRIBE_MEMBERS(SkillCinematicUI, heroTex, fx, settings, hud)

void SkillCinematicUI::Play(const std::string& characterName, const std::string& moveName,
                            const Delegate<void()>& onClose) {
    current = EnableSettings(characterName);
    // Null means that there are no settings at all. The callback then runs at once, so the caller
    // isn't left waiting.
    if (!current) return onClose();
    move = moveName;
    if (current->fx) current->fx->fxName = FxName();
    onClosed = onClose;
    Open();
}

SkillCinematicSettings* SkillCinematicUI::EnableSettings(const std::string& characterName) const {
    SkillCinematicSettings* found = nullptr;
    // The loop goes on after a match, because the other characters' objects have to be switched
    // off too.
    for (const Ref<SkillCinematicSettings>& entry : settings) {
        entry->GetSceneObject().SetActive(entry->characterName() == characterName);
        if (entry->characterName() == characterName) found = entry.Get();
    }
    if (found) return found;
    Debug::LogError("FindSettings: character name not found {0}", characterName);
    return settings.empty() ? nullptr : settings.front().Get();
}

std::string SkillCinematicUI::CharacterTextureName() const {
    return current ? Format("Cinematic_{0}_Hero", current->characterName()) : "";
}

std::string SkillCinematicUI::MoveTextureName() const {
    if (!current || move.empty()) return "";
    return Format("Cinematic_{0}_{1}_{2}", current->characterName(), move,
                  Localizer::GetLumoxLanguageCode(Localizer::Current()));
}

std::string SkillCinematicUI::FxName() const {
    return current ? "fx_p_Cinematic_" + current->characterName() : "";
}

std::string SkillCinematicUI::AudioEventName() const {
    return current && !move.empty() ? current->audioEventPrefix + move : "";
}

Task SkillCinematicUI::OnAddToStack() {
    if (auto* panel = GetSceneObject().Get<Panel>(); panel && hud)
        panel->sortingOrder = UIStack::Instance()->GetTopSortingOrder(*hud);
    if (heroTex) heroTex->GetSceneObject().SetLocalPosition(Vec3(0));
    TextureLoader character(CharacterTextureName(), this);
    TextureLoader title(MoveTextureName(), this);
    co_await character;
    co_await title;
    co_await Super::OnAddToStack();
    // The waits above may outlast the screen: OnRemoveFromStack clears current, which the lines
    // below dereference.
    if (!IsOpen() || !current) co_return;

    CorvaneAudio::PostEvent(AudioEventName());
    current->characterTex->SetTexture(character.Texture().Get());
    current->skillTex->SetTexture(title.Texture().Get());
    if (const Ref picture = title.Texture()) current->skillTex->SetSize(picture->GetWidth(), picture->GetHeight());
    RestartTweensBelow(GetSceneObject());
    const float tweenTime = GetTweenTime(GetSceneObject());
    if (fx) fx->Play();
    co_await Seconds(tweenTime);
    // The tween time just waited is part of duration: with 3 seconds and tweens of 1, closing
    // follows after 2 more. The wait is a task of its own, so OnAddToStack can end.
    if (IsOpen() && current && current->duration > 0) StartTask(CloseAfter(current->duration - tweenTime));
}

Task SkillCinematicUI::CloseAfter(float seconds) {
    co_await Seconds(seconds);
    Close();
}

Task SkillCinematicUI::OnRemoveFromStack() {
    if (fx) fx->Stop();
    if (current) {
        // The names must be taken before move and current are cleared below, as both would then be
        // empty.
        toUnload.insert({CharacterTextureName(), MoveTextureName()});
        current->characterTex->SetTexture(nullptr);
        current->skillTex->SetTexture(nullptr);
    }
    move.clear();
    current = nullptr;
    co_await Super::OnRemoveFromStack();
    // The callback is moved out before it runs, so one that calls Play again can store a new
    // callback without losing it.
    std::exchange(onClosed, {})();
}

void SkillCinematicUI::OnDestroyed() {
    for (const std::string& name : toUnload) TextureManager::ReleaseTexture(name);
    Super::OnDestroyed();
}

}  // namespace game
