/*
 * Lets a new player choose a hero, a look and a name, and enters the game with them. m_CurIndex
 * and mIsShowFashion hold the choice; Step and ShowLook change them and call ShowHero, which
 * updates the 3D lobby, the icons, the texts and the proposed name. OnCreateRole tests the name
 * locally and then has LoginManager check it. The reply reaches OnNameChecked, which goes on to
 * EnterGame if there is no error and the screen is still open.
 */
#include "account/creation/NameSelectHeroCreaterController.h"

#include "account/names/RandomNameFactory.h"
#include "account/worlds/Worlds.h"
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"
#include "characters/views/UI3DLobby.h"
#include "content/texts/Localizer.h"
#include "content/texts/ProfanityFilter.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/ScreenEvents.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;
using Lumox::LoginManager;

DESCRIBE_MEMBERS(CreateHeroInfo, heroid, herodesc, heroColor, herologo, heromodel, heropoint, female)
DESCRIBE_MEMBERS(NameSelectHeroCreaterController, m_ProfessionPointIcon, m_ProffesionAbilityIcon, m_ProffesionAttribute,
                 m_UName, m_BG, m_ProffesionDesc, m_HeroInfo, m_LobbyTexture, fashionBtn, initBtn, MoveFroward,
                 MoveBack, OnFashionClick, OnInitClick, OnGeneratorRandomName, OnCreateRole)

/// The id of the error text for an invalid name; empty if the name is valid.
static std::string FindNameFault(const std::string& name) {
    // Both limits are allowed widths: 3 and 14 pass, while 2 is too short and 15 too long.
    constexpr int kLeastWidth = 3, kMostWidth = 14;
    const int width = GameUtils::GetStringWidth(name);
    // Tested before the least width, so that an empty input gets its own message instead of "too
    // short".
    if (name.empty()) return "ID_INPUT_EMPTY";
    if (width > kMostWidth) return "ID_NAME_CONNOT_LARGER_MAX";
    if (width < kLeastWidth) return "ID_NAME_COUNT_TOO_SHORT";
    const bool isAllowed = ProfanityFilter::Test(name) && IsNormalName(name);
    return isAllowed ? "" : "ID_NAME_ILLEGEL";
}

static Table GetFirstOutfit(const std::string& model) {
    // "P001-Variant" gives the prefix "P001", and a part named "X" then gets "P001_Model_V1_X". A
    // model without a hyphen is used whole, since substr accepts npos as a length.
    const std::string prefix = model.substr(0, model.find('-'));
    Table outfit;
    for (const char* part : PlayerFashionDataLookUp::VALID_FASHION_PART) outfit.Set(part, prefix + "_Model_V1_" + part);
    return outfit;
}

void NameSelectHeroCreaterController::OnCreated() {
    Super::OnCreated();
    // The heroes and both icon lists are matched by index, so their sizes must agree. A mismatch
    // is only logged, and the screen still opens.
    if (m_HeroInfo.size() != kHeroCount || m_ProfessionPointIcon.size() != kHeroCount ||
        m_ProffesionAbilityIcon.size() != kHeroCount)
        Debug::LogError("{0} needs {1} heroes, point icons and ability icons", GetLogName(), kHeroCount);
}

Task NameSelectHeroCreaterController::OnAddToStack() {
    // A parameter that isn't a number selects hero 0. Without a parameter, the index from the last
    // visit is kept.
    if (mParam) m_CurIndex = ParseInt32(mParam.ToText()).value_or(0);
    GetSceneObject().SetActive(true);
    ShowHero();
    co_await Super::OnAddToStack();
    // Not awaited, so the screen is usable while the other heroes load.
    StartTask(PreloadHeros());
    IsCreating = false;
}

Task NameSelectHeroCreaterController::OnRemoveFromStack() {
    // The lobby is only hidden here; CreateOneHero shows the same one again at the next visit.
    if (Lobby) Lobby->GetSceneObject().SetActive(false);
    co_await Super::OnRemoveFromStack();
}

void NameSelectHeroCreaterController::OnCancelButtonClick() {
    Close();
    if (GetGameState() != eGameState::Login) return;
    // Without worlds, the player could only log in again.
    if (LoginManager::Instance().GameWorlds().empty()) Lumox::Hub::Instance().Disconnect(true);
    else EventManager::Raise(ShowMenu{.menuName = "EnterGameUI"});
}

const CreateHeroInfo* NameSelectHeroCreaterController::CurrentHero() const {
    return m_CurIndex >= 0 && m_CurIndex < std::ssize(m_HeroInfo) ? &m_HeroInfo[m_CurIndex] : nullptr;
}

void NameSelectHeroCreaterController::Step(int steps) {
    // MoveBack passes 4 instead of -1, which keeps the remainder from becoming negative: from 0,
    // (0 + 4) % 5 is 4, and from 4, (4 + 4) % 5 is 3. MoveFroward gets from 4 back to 0. If the
    // current index has no hero, the selection restarts at 0.
    m_CurIndex = CurrentHero() ? (m_CurIndex + steps) % kHeroCount : 0;
    ShowHero();
}

void NameSelectHeroCreaterController::OnFashionClick() {
    ShowLook(true);
}

void NameSelectHeroCreaterController::OnInitClick() {
    ShowLook(false);
}

void NameSelectHeroCreaterController::ShowLook(bool hasOutfit) {
    mIsShowFashion = hasOutfit;
    // The lobby would keep showing the model that it has loaded with the other look.
    if (Lobby) Lobby->ReleaseCharacter();
    ShowHero();
}

void NameSelectHeroCreaterController::ShowHero() {
    const CreateHeroInfo* hero = CurrentHero();
    if (!hero) return;
    CreateOneHero(*hero);
    for (int i = 0; i < std::ssize(m_ProfessionPointIcon); ++i) {
        if (i == m_CurIndex) m_ProfessionPointIcon[i]->SetSpriteName(hero->heropoint);
        m_ProfessionPointIcon[i]->GetSceneObject().SetActive(i == m_CurIndex);
    }
    for (int i = 0; i < std::ssize(m_ProffesionAbilityIcon); ++i)
        m_ProffesionAbilityIcon[i]->SetActive(i == m_CurIndex);
    m_BG->SetColour(hero->heroColor);
    m_ProffesionDesc->SetText(Localizer::GetString(hero->herodesc));
    // The button for the look already shown is disabled, so one of the two can be clicked at a
    // time.
    fashionBtn->SetClickable(!mIsShowFashion);
    initBtn->SetClickable(mIsShowFashion);
    // Proposes a name that fits the hero. It replaces the text in the input, also when only the
    // look has changed.
    OnGeneratorRandomName();
    m_ProffesionAttribute->SetSpriteName(hero->herologo);
}

void NameSelectHeroCreaterController::CreateOneHero(const CreateHeroInfo& hero) {
    if (!Lobby) Lobby = UI3DLobby::Create(*m_LobbyTexture);
    // Without a lobby, ShowHero still goes on to set the icons, the texts and the name.
    if (!Lobby) return;
    Lobby->GetSceneObject().SetActive(true);
    Lobby->CharacterPoolSize = kHeroCount;
    // Removes the outfit of the previous call, so that the plain look is shown without any
    // partitions.
    Lobby->VariantPartitions.reset();
    if (mIsShowFashion) Lobby->VariantPartitions = GetFirstOutfit(hero.heromodel);
    Lobby->SetVariantName(hero.heromodel);
}

Task NameSelectHeroCreaterController::PreloadHeros() {
    // Gives the hero on screen half a second to load before the others are requested.
    co_await Seconds(0.5f);
    for (const CreateHeroInfo& hero : m_HeroInfo) {
        // CurrentHero points into m_HeroInfo, so comparing addresses identifies the hero. It is
        // evaluated after the wait, so a change of selection in the meantime counts.
        if (&hero != CurrentHero()) UI3DLobby::Preload(hero.heromodel);
    }
}

void NameSelectHeroCreaterController::OnGeneratorRandomName() {
    if (const CreateHeroInfo* hero = CurrentHero())
        m_UName->SetValue(RandomNameFactory::Instance().ProposeName(hero->female));
}

void NameSelectHeroCreaterController::OnCreateRole() {
    const std::string name = m_UName->GetValue();
    const std::string fault = FindNameFault(name);
    if (!fault.empty()) return ShowAlert(fault);
    // The hero is tested first, because exchange sets the flag at once: in the other order, a
    // missing hero would leave IsCreating set and block later attempts. A second click during a
    // check finds the flag set and returns.
    if (!CurrentHero() || std::exchange(IsCreating, true)) return;
    LoadingSpinner::Show();
    // Creates the character with the checked name, even if the player has changed the input since then.
    const auto onChecked = [self = Ref(this), name, heroId = CurrentHero()->heroid](const std::string& error,
                                                                                    const Value&) {
        // Comes before the test of self, so the spinner also disappears if the screen was
        // destroyed during the check.
        LoadingSpinner::Hide();
        if (self) self->OnNameChecked(name, heroId, error);
    };
    LoginManager::Instance().CheckName(name, onChecked);
}

void NameSelectHeroCreaterController::OnNameChecked(const std::string& name, const std::string& heroId,
                                                    const std::string& error) {
    // Cleared for every result, so that the player can try another name after a refusal.
    IsCreating = false;
    // A reply that arrives after the player has left the screen must not enter the game.
    if (!IsOpen()) return;
    if (error.empty()) EnterGame(name, heroId);
    else eResponseCodeUIExtensions::ShowErrorDialogue(error);
}

void NameSelectHeroCreaterController::EnterGame(const std::string& name, const std::string& heroId) {
    Table character{{"userName", name}, {"isCreate", true}, {"type", heroId}};
    // If the server offers no worlds, the id is omitted.
    if (const auto* world = FindChosenWorld()) character.Set("worldId", world->Id);
    // The lambda holds its own copy of the table, so it depends neither on this method's variables
    // nor on the screen.
    const auto enter = [character] {
        LoginManager::Instance().EnterGame(character);
        CorvaneTelemetry::PostUserLevel(1);
    };
    LeaveLoginScreens(enter, false);
}

}  // namespace game
