/*
 * Borrows a balloon from ChatBubbleContainer, fills it with a text and keeps it above the
 * character's head until its time is over. Show sets text, colour and start time but doesn't make
 * the balloon visible; the first placement in OnLateFrame does, which needs a main camera. Hide
 * returns the balloon, and is also the way out when the balloon lacks a part or the component is
 * disabled.
 */
#include "dungeon/cinematics/ShowChatBubble.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/CharacterModel.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/DyeModel.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/util/geometry/GeometryUtils.h"
#include "shell/util/text/StringUtils.h"
#include "ui/common/util/ScreenPlacement.h"
#include "ui/framework/widgets/UITweenActivator.h"

namespace game {

DESCRIBE_MEMBERS(ShowChatBubble, bubbleTypeRequired)

constexpr int kShowTweens = 0;

// Stores a height relative to the character, so it stays valid while the character moves: with its
// feet at 1 and the top of its bounds at 3.2, the offset is 2.2. An anchor object takes precedence
// over the bounds; with neither, the offset is 0.
void ShowChatBubble::CalculateOffsetToTopOfCharactersHead() {
    const SceneObject& character = GetSceneObject();
    if (const SceneObject* anchor = character.FindPath("HUDAnchor")) {
        offsetToTopOfCharactersHead = anchor->GetPosition().y - character.GetPosition().y;
        return;
    }
    const auto bounds = GameUtils::CalculateRenderBounds(&character);
    offsetToTopOfCharactersHead = bounds ? bounds->Max().y - character.GetPosition().y : 0;
}

void ShowChatBubble::Show(const std::string& chatText) {
    // A text that is still shown keeps its balloon, and gets a new text and a fresh start time.
    if (!IsShown()) {
        chatBubble = ChatBubbleContainer::Instance().StartUsingChatBubble(bubbleTypeRequired);
        if (!chatBubble.bubble || !chatBubble.bubbleLabel || !chatBubble.bubbleSprite) return Hide();
    }
    chatBubble.bubbleLabel->SetText(StringUtils::ReplaceTokens(chatText));
    SetTextColour();
    displayStartTime = GetClock().time;
    CalculateOffsetToTopOfCharactersHead();
}

void ShowChatBubble::SetTextColour() {
    const SceneObject& character = GetSceneObject();
    const auto* inventory = PlayerManager::IsPlayer(&character) ? character.Get<InventoryComponent>() : nullptr;
    // A player's armour dye comes first, made fully opaque, then the colour of the character's
    // model. With neither, the label keeps the colour it has.
    const DyeModel* dye = inventory ? inventory->GetArmorDye() : nullptr;
    if (dye) {
        const Colour& colour = dye->displayColor;
        chatBubble.bubbleLabel->SetColour({colour.r, colour.g, colour.b, 1});
    } else if (const CharacterModel* model = GameUtils::GetCharacterModel(&character)) {
        chatBubble.bubbleLabel->SetColour(model->dialogueTextColor);
    }
}

void ShowChatBubble::Hide() {
    // The member is emptied before the balloon goes back, so IsShown is already false by then and
    // a second Hide returns nothing.
    SceneObject* balloon = std::exchange(chatBubble, {}).bubble.Get();
    if (balloon) ChatBubbleContainer::Instance().StopUsingChatBubble(balloon);
}

void ShowChatBubble::OnStarted() {
    if (PlayerManager::IsLocalPlayer(&GetSceneObject())) {
        ChatBubbleContainer::Instance().EnsureMinimumAmountOfChatBubblesExist();
    }
    CalculateOffsetToTopOfCharactersHead();
}

void ShowChatBubble::OnLateFrame() {
    if (!IsShown()) return;
    if (GetClock().time - displayStartTime > kDisplayTimeSeconds) return Hide();
    if (chatBubble.bubble) PlaceAboveHead();
}

void ShowChatBubble::PlaceAboveHead() {
    const Camera* camera = Camera::GetMain();
    if (!camera) return;
    const Vec2 head(camera->WorldToScreen(GetSceneObject().GetPosition() + worldUp * offsetToTopOfCharactersHead));
    SceneObject& balloon = *chatBubble.bubble;
    // Set in world space first, then read back as a local position, because the offset below is in
    // the units of the balloon's parent.
    balloon.SetPosition(UIRoot::ToWorld(head));

    // The text begins at the head, on the side that the balloon's picture is made for.
    const float side = bubbleTypeRequired == ChatBubbleType::left ? -0.5f : 0.5f;
    // For a text 120 wide, `left` shifts the balloon by -60 and the other type by 60. The anchor
    // is subtracted, so a value of -20 raises the balloon by 20.
    const Vec3 offset(side * chatBubble.bubbleLabel->GetWidth(), -chatBubble.bubbleSprite->bottomAnchor.absolute, 0);
    const Vec3 place = balloon.GetLocalPosition() + offset;
    // The text of a speaker near the edge is kept on the screen. If the speaker is out of view, so is the text.
    const bool isSeen = head.x >= 0 && head.x <= camera->GetPixelSize().x;
    balloon.SetLocalPosition(isSeen ? ScreenPlacement::KeepOnScreen(balloon, place) : place);

    // From the second placement on, the balloon is just moved. It is switched on after it has its
    // place, so it doesn't appear elsewhere first, and its tweens are rewound because an earlier
    // use may have played them.
    if (balloon.IsActive()) return;
    balloon.SetActive(true);
    UITweenActivator tweens(balloon, kShowTweens, true);
    tweens.ResetToBeginning();
    tweens.PlayForward();
}

void ShowChatBubble::OnDisabled() {
    // Without this the balloon would stay out, as a disabled component gets no more frames in
    // which its time could run out.
    if (IsShown()) Hide();
}

}  // namespace game
