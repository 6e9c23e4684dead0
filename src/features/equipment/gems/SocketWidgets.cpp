/*
 * Provides the display around socketing: a timed message area, a gem's progress bar, a reset for
 * the chosen gems, a label with recommended attributes, and a controller for effects and sounds.
 * The controller compares the equipment slot and gem slots with the running effects in each frame,
 * so it needs no event when a piece or gem changes. Replies to requests pass through its Report to
 * the message area, which counts down its own time.
 */
#include "features/equipment/gems/SocketWidgets.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/EquipmentEffects.h"
#include "features/equipment/gems/SocketingViewGemItem.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/slots/ItemFlight.h"
#include "ui/common/progress/GetShare.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SocketInfoArea, Message, InfoGroup)
DESCRIBE_MEMBERS(SocketExtraDataIdSet, m_Exp)
DESCRIBE_MEMBERS(SocketingViewGemsToSocketHandler, GemsToSocketDataID)
DESCRIBE_MEMBERS(SocketingViewRecommendedGemsHandler, HeroClassDataID)
DESCRIBE_MEMBERS(UISocketController, EquipmentSlot, EquipmentOnVFX, GemSlots, GemsOnVFX, ConnectionLine, InfoArea,
                 SocketGemSuccessSound, SocketRemoveSuccessSound, SwapEquipmentSound, SelectEquipmentSound,
                 UnselectEquipmentSound)

void SocketInfoArea::ShowMessage(const std::string& text, float seconds) {
    InfoGroup->SetActive(false);
    Message->SetText(text);
    SetShown(Message, true);
    // A new message overwrites the time left of the previous one, so the countdown starts again
    // from the latest call.
    ShowTimer = seconds;
}

void SocketInfoArea::HideMessage() {
    SetShown(Message, false);
    SetShown(InfoGroup, true);
    ShowTimer = 0;
}

Task SocketInfoArea::HideMessageAfter(float delay) {
    // This wait is independent of ShowTimer. HideMessage sets the timer to 0, so OnFrame doesn't
    // hide the message a second time.
    co_await Seconds(delay);
    HideMessage();
}

void SocketInfoArea::OnFrame() {
    // At 0 no countdown is running, which is why a message without a time limit isn't touched.
    // With 0.01 left and a frame of 0.016 seconds, the timer falls below 0 and HideMessage sets it
    // back to 0.
    if (ShowTimer <= 0) return;
    ShowTimer -= GetClock().delta;
    if (ShowTimer <= 0) HideMessage();
}

void SocketExtraDataIdSet::SetGemProgressBar() {
    // The looked-up value is only the id, so an id of 57 leads to "inventory.57.combine".
    const Value progress = GetLookupData<Value>("inventory." + GetDefaultLookupData<std::string>() + ".combine");
    float share = 0;
    // Both fields must be present, otherwise the share stays 0 and the bar is hidden. If need_exp
    // is below 1, there is nothing left to collect: the bar is full, and GetShare isn't called
    // with 0 as the amount needed.
    if (Dot::Find("exp", progress) && Dot::Find("need_exp", progress)) {
        const int32_t needed = Dot::Integer("need_exp", progress, 0);
        share = needed < 1 ? 1 : GetShare(Dot::Integer("exp", progress, 0), needed);
    }
    m_Exp->SetValue(share);
    // An empty bar would look like a hole in the gem.
    SetShown(m_Exp, share > 0);
}

void SocketingViewGemsToSocketHandler::Clear() const {
    Blacksmith::Store(GemsToSocketDataID, List(std::vector<Value>(4)));
}

void SocketingViewRecommendedGemsHandler::OnStarted() {
    Super::OnStarted();
    RegisterDataID(HeroClassDataID);
}

void SocketingViewRecommendedGemsHandler::OnLookupUpdate(const std::string&, const Value& value) {
    static const Table kRecommended{{"Warrior", "PATK, MaxHP, MDEF, Block"},
                                    {"Mage", "MATK, PDEF, MDEF, MaxHP"},
                                    {"Archer", "PATK, Crit, Charisma, MaxHP"}};
    if (value) SetLabelText(Dot::String("", kRecommended[value.ToText()], ""));
}

/// Starts or stops an effect. Returns false if nothing has changed.
static bool Switch(ParticleSystem& effect, bool isOn) {
    // An effect is on only if its object is active and it is playing. One that was hidden with its
    // object or has run out is therefore started again.
    if (isOn == (effect.GetSceneObject().IsActive() && effect.IsPlaying())) return false;
    if (isOn) effect.GetSceneObject().SetActive(true);
    if (isOn) effect.Play();
    else effect.Stop();
    return true;
}

void UISocketController::OnStarted() {
    ListenToSockets(*this);
}

void UISocketController::OnFrame() {
    const std::string piece = EquipmentSlot->FinalDataID();
    const bool hasPiece = !piece.empty() && !EquipmentSlot->ForceEmpty();
    // Switch returns true only on a change, so a piece hides the message once when it arrives.
    // Hiding it in each frame would remove the later messages from Report at once.
    if (Switch(*EquipmentOnVFX, hasPiece) && hasPiece) InfoArea->HideMessage();
    EquipmentEffects::PostSelectionSound(m_lastselecteditem, piece, SelectEquipmentSound, UnselectEquipmentSound,
                                         SwapEquipmentSound);
    for (size_t i = 0; i < GemSlots.size(); ++i) {
        const bool isLit = hasPiece && !GemSlots[i]->Image->DefaultDataID().empty();
        // With a piece, a line fades only when its effect changes. Without one, isLit is false and
        // the line is faded out in each frame. Both lists need at least as many elements as
        // GemSlots, since at() throws beyond the end.
        if (Switch(*GemsOnVFX.at(i), isLit) || !hasPiece) EquipmentEffects::FadeLine(*ConnectionLine.at(i), isLit);
    }
}

void UISocketController::OnDisabled() {
    SetShown(EquipmentOnVFX, false);
    ShowFirst(GemsOnVFX, 0);
    ShowFirst(ConnectionLine, 0);
    // Otherwise the next visit would compare its piece with the one from this visit when choosing
    // a sound.
    m_lastselecteditem.clear();
    EquipmentEffects::ClearDragCopies();
    Blacksmith::Store(SocketingViewGemsToSocketSlot::kPiece, nullptr);
}

void UISocketController::Report(const Lumox::Response& response, const std::string& textId, const std::string& sound) {
    // Both texts must exist for each id: "ID_GEM_REMOVE" needs "ID_GEM_REMOVE_DONE" and
    // "ID_GEM_REMOVE_FAILED".
    ShowInfo(Localizer::GetString(textId + (response.sucessful ? "_DONE" : "_FAILED")), 2);
    if (response.sucessful) EquipmentEffects::PostSound(sound);
}

void UISocketController::OnSocketResponse(const Lumox::Response& response) {
    SetNeedPendingDestroy(false);
    Report(response, "ID_GEM_SOCKET", SocketGemSuccessSound);
}

void UISocketController::OnRemoveSocketResponse(const Lumox::Response& response) {
    Report(response, "ID_GEM_REMOVE", SocketRemoveSuccessSound);
}

void UISocketController::OnOpenSocketResponse(const Lumox::Response& response) {
    Report(response, "ID_GEM_OPEN", "");
}

}  // namespace game
