/*
 * Recomputes whether the buy button can be clicked each time a lookup update arrives, from the
 * gold, the price, the owned astrals and their maximum in the player's data and the game's rules.
 */
#include "playerdata/widgets/AstralPageBuyButton.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"

namespace game {

DESCRIBE_MEMBERS(AstralPageBuyButton)

void AstralPageBuyButton::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    UpdateBuyButton();
}

void AstralPageBuyButton::UpdateBuyButton() {
    const auto astrals = GetLookupData<Value>("player.astrals");
    const List* owned = astrals.As<List>();
    auto* button = GetSceneObject().Get<Button>();
    // Until player.astrals is a list, the button keeps its state.
    if (!owned || !button) return;
    const bool canPay = GetLookupData<int>("player.gold") >= GetLookupData<int>("gameManifest.astrals.astralItemPrice");
    const bool hasRoom = int(owned->Size()) < GetLookupData<int>("gameManifest.astrals.maxNumOwnedAstralItems");
    button->SetClickable(canPay && hasRoom);
}

}  // namespace game
