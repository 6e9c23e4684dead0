/*
 * Prepares and plays the lesson for an ability's gesture. SetSlot picks the texts and contents
 * that fit the slot and the current hero's class. The window copies them in SetModel, adds the
 * animated hand in OnStarted and, for the ultimate, runs a repeating charge in OnFrame. SetModel
 * has to come first, as the other two depend on the contents and the ultimate flag it sets.
 */
#include "dungeon/hud/modal/UIModalAbilityModel.h"

#include "characters/data/CharacterModel.h"
#include "content/assets/Assets.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Material.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UITextureAsync.h"

#include <algorithm>
#include <cmath>

namespace game {

DESCRIBE_MEMBERS(UIModalAbilityWindow, gestureSprite, abilityIcon, prefabContainer, abilityContainer, normalBG,
                 ultimateBG, handAnimTarget, abilityText, buttonText, centerText, ultimateProgress, progressBar)

/// Design units of the effects that are made for the world.
constexpr float kEffectScale = 768;

void UIModalAbilityModel::SetSlot(eSlotNumber slot) {
    _slot = slot;
    const GestureUIData* gesture = GlobalUIData::Instance().GetGestureData(slot);
    if (!gesture) return;
    CharacterRecord* hero = CharacterManager::Instance().CurrentCharacter();
    const CharacterModel* model = hero ? hero->GeneralRecord.CharacterModel() : nullptr;
    // Without a hero or a model nothing matches, so the lesson ends up with empty texts and no
    // contents.
    const auto isForHero = [&](const auto& entry) { return model && entry.classModel == model->characterClass; };
    const auto found = std::ranges::find_if(gesture->classPrefabs, isForHero);
    _gestureData = found == gesture->classPrefabs.end() ? std::nullopt : std::optional(*found);
}

void UIModalAbilityWindow::SetModel(const UIModalModel& model) {
    Super::SetModel(model);
    // Casting to a reference throws std::bad_cast for any other kind of model, so this window
    // can't be used with a plain one.
    const auto& lesson = dynamic_cast<const UIModalAbilityModel&>(model);
    const SceneObject* contents = lesson.GesturePrefab();
    if (prefabContainer && contents) {
        _contents = &Clone(*contents, prefabContainer.Get());
        // Position and scale are reset so that the contents fill their container regardless of the
        // values saved in the prefab.
        _contents->SetLocalPosition(Vec3(0));
        _contents->SetLocalScale(Vec3(1));
    }
    if (gestureSprite) gestureSprite->SetSpriteName(lesson.GestureSpriteName());
    // Without a path the icon keeps the image it already has.
    if (abilityIcon && !lesson.iconPath.empty()) abilityIcon->LoadMainTexture(lesson.iconPath);
    if (abilityText) abilityText->SetText(lesson.AbilityText());
    if (buttonText) buttonText->SetText(lesson.ButtonText());

    _isUltimate = lesson.Slot() == eSlotNumber::Ultimate;
    if (ultimateProgress) ultimateProgress->SetActive(_isUltimate);
    if (_isUltimate) SetUpUltimate();
}

static void MirrorX(const Ref<SceneObject>& object) {
    // Moves an object to the other side of its parent's origin: x 120 becomes -120, while y and z
    // stay. Doing it twice restores the old place, so the ultimate's setup should run once per
    // window.
    if (object) object->SetLocalPosition(object->GetLocalPosition() * Vec3(-1, 1, 1));
}

void UIModalAbilityWindow::SetUpUltimate() {
    _desaturationMaterial = QZ::Assets::Load<Material>("UI/DesaturationTextureMaterial");
    _fxPrefab = QZ::Assets::Load<SceneObject>("Bundles/VFX/FX_ultimateButton_Full");
    _time = 0;
    // Only the sprite is disabled, not its object, so children of the background stay visible.
    if (Sprite* background = normalBG ? normalBG->Get<Sprite>() : nullptr) background->SetEnabled(false);
    if (ultimateBG) ultimateBG->SetActive(true);
    MirrorX(prefabContainer);
    MirrorX(abilityContainer);
}

void UIModalAbilityWindow::OnStarted() {
    // No contents means no lesson for this class and slot, and then no hand is shown either.
    if (!_contents) return;
    if (UIStack::Instance()) UIStack::Instance()->PushVFX(*_contents);
    if (!handAnimTarget) return;
    if (_isUltimate) handAnimTarget->SetLocalPosition({-880, 0, 0});
    const std::string path = "UI/AbilityModal_Contents_Hand_Finger";
    const auto* hand = QZ::Assets::Load<SceneObject>(_isUltimate ? path + "_Ultimate" : path);
    // The hand is made in world units, so it is enlarged to be visible among the UI's design
    // units.
    if (hand) Clone(*hand, handAnimTarget.Get()).SetLocalScale(Vec3(kEffectScale));
}

void UIModalAbilityWindow::ShowGlow(bool shown) {
    // Without a material of its own the icon appears in colour; the desaturating one makes it
    // grey.
    if (abilityIcon) abilityIcon->SetMaterial(shown ? nullptr : _desaturationMaterial.Get());
    if (!shown) {
        if (_ultimateFx) Destroy(_ultimateFx.Get());
        // Cleared so that the next round creates a new effect. OnFrame calls this method every
        // frame, and the check below keeps an existing effect from being added again.
        _ultimateFx = nullptr;
    } else if (!_ultimateFx && _fxPrefab && abilityIcon) {
        _ultimateFx = &UIStack::AddVFX(abilityIcon->GetSceneObject(), *_fxPrefab);
        _ultimateFx->SetLocalScale(Vec3(kEffectScale));
    }
}

void UIModalAbilityWindow::OnFrame() {
    if (!_isUltimate) return;
    // The button charges for a second, glows for half of one, and rests before it begins again.
    constexpr float kCharged = 1, kUsed = 1.5f, kRound = 3;
    // The remainder gives the place within the round: at 3.5 s it is 0.5, so the bar is half full.
    // At 1.2 the bar is full and glows, and at 2 it is empty and grey.
    const float progress = std::fmod(_time, kRound);
    if (progressBar) progressBar->SetFillAmount(progress > kUsed ? 0 : std::min(progress, 1.f));
    ShowGlow(progress >= kCharged && progress <= kUsed);
    // Time is added after drawing, so the first frame shows an empty bar.
    _time += GetClock().delta;
}

}  // namespace game
