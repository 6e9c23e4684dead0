/*
 * Runs the screen where the player, already logged in, picks a world and enters it. A world is
 * chosen automatically if none is yet, and the label is refreshed whenever the screen is opened or
 * regains focus. Resetting a character takes two steps: the button only marks the current world,
 * and the request is sent when the player enters it. Switching to another world, entering or
 * destroying the screen drops the mark.
 */
#include "account/worlds/EnterGameUILogic.h"

#include "account/ScreenPicture.h"
#include "account/worlds/Worlds.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/ui/widgets/Label.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/boot/GameEngine.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "shell/hooks/MineHooks.h"
#include "shell/settings/UserData.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;
using Lumox::GameWorld;
using Lumox::LoginManager;

DESCRIBE_MEMBERS(EnterGameUILogic, m_Container, m_WorldName_Label, resetSign, m_BG, m_Brand, m_BGResource,
                 m_BrandResource, OnSelectWorldBtnClick, OnNoticeBtnClick, OnOfficialWebBtnClick, OnResetGameBtnClick,
                 OnSwitchAccountBtnClick, OnEnterGameBtnClick)

/// Null only if the server offers no worlds.
static const GameWorld* GetOrChooseWorld() {
    // An existing choice is kept. Otherwise one of the recommended worlds is drawn at random: if
    // worlds 3 and 5 of 3, 5 and 8 are recommended, it is one of those two. If none is, the last
    // world of the list is the only candidate.
    const auto& worlds = LoginManager::Instance().GameWorlds();
    if (worlds.empty() || FindChosenWorld()) return FindChosenWorld();
    std::vector<int32_t> recommended;
    for (const GameWorld& world : worlds) {
        if (world.P1 == GameWorld::RECOMMEND) recommended.push_back(world.Id);
    }
    if (recommended.empty()) recommended.push_back(worlds.back().Id);
    LoginManager::Instance().ChooseWorld(recommended[GetRandom().Range(0, int(recommended.size()))]);
    return FindChosenWorld();
}

// Sends nothing if the account has no character in this world. The local entry is removed only
// after the server confirms, so a failed reset leaves the list as it was.
static void ResetCharacter(int32_t worldId) {
    LoginManager& login = LoginManager::Instance();
    const auto character = FindCharacter(login.Account(), worldId);
    if (!character) return;
    login.DebugResetWorldUser({{"worldId", worldId}}, [character](const std::string& error, const Value&) {
        if (!error.empty()) {
            Debug::Log("DebugResetWorldUser: error = {0}", error);
            return ShowTip(error);
        }
        // Fetched again, since the account may be gone by the time of the reply.
        if (auto* account = LoginManager::Instance().Account()) account->Remove(*character);
        ShowTip("ID_LOGIN_RESET_DONE");
    });
}

void EnterGameUILogic::OnCreated() {
    Super::OnCreated();
    // The event's name is kept, so OnDestroyed stops exactly what was started here, even if the
    // setting has changed since. It stays empty if music is off, and then neither event is posted.
    if (UserData::Instance().BGMusicEnabled) music = GetMineHooks().getMusic();
    if (!music.empty()) CorvaneAudio::PostGlobalMusicEvent(music, true);
}

void EnterGameUILogic::OnDestroyed() {
    if (!music.empty()) CorvaneAudio::PostGlobalMusicEvent(music, false);
    SetWorldToReset({});
    Super::OnDestroyed();
}

Task EnterGameUILogic::OnAddToStack() {
    FillWorldData();
    LoadPicture(*m_BG, m_BGResource);
    LoadPicture(*m_Brand, m_BrandResource);
    co_await Super::OnAddToStack();
    // The exchange uses up the flag even if there is no notice, so a later return to the stack
    // doesn't open it.
    if (std::exchange(m_showNotice, false) && !LoginManager::Instance().Notice().empty()) OnNoticeBtnClick();
}

Task EnterGameUILogic::OnRemoveFromStack() {
    UnloadPicture(*m_BG, m_BGResource);
    UnloadPicture(*m_Brand, m_BrandResource);
    co_await Super::OnRemoveFromStack();
}

void EnterGameUILogic::OnFocus() {
    Super::OnFocus();
    // The player may come back from the world selection with another choice.
    FillWorldData();
}

void EnterGameUILogic::FillWorldData() {
    const GameWorld* world = GetOrChooseWorld();
    if (!world) return m_WorldName_Label->SetText("");
    // A mark is only valid for the world it was set for. If world 3 is marked and the player picks
    // 5, going back to 3 doesn't restore it.
    if (worldToReset != world->Id) SetWorldToReset({});
    m_WorldName_Label->SetText(Format("{0}{1}  {2}  [3cff85]{3}[-]", world->Id,
                                      Localizer::GetString("ID_LOGIN_SERVER_NAME"), world->Name,
                                      Localizer::GetString("ID_LOGIN_SERVER_BTN_NAME")));
}

// Keeps the field, the sign and the engine's flag in step, so the mark should be changed only
// through here. The sign is optional, and the engine is skipped if it isn't available.
void EnterGameUILogic::SetWorldToReset(std::optional<int32_t> worldId) {
    worldToReset = worldId;
    if (resetSign) resetSign->SetActive(worldId.has_value());
    if (GameEngine::IsAvailable()) GameEngine::Instance().IsResetUserData = worldId.has_value();
}

void EnterGameUILogic::OnSelectWorldBtnClick() {
    EventManager::Raise(ShowMenu{.menuName = "ServerSelect"});
}

void EnterGameUILogic::OnNoticeBtnClick() {
    EventManager::Raise(ShowMenu{.menuName = "NoticeUI", .menuParam = LoginManager::Instance().Notice()});
}

void EnterGameUILogic::OnResetGameBtnClick() {
    const GameWorld* world = GetOrChooseWorld();
    // The null check comes first, as there may be no world at all.
    const bool hasCharacter = world && FindCharacter(LoginManager::Instance().Account(), world->Id);
    if (hasCharacter) SetWorldToReset(world->Id);
    ShowTip(hasCharacter ? "ID_LOGIN_RESET_PENDING" : "ID_LOGIN_RESET_NOTHING");
}

void EnterGameUILogic::OnSwitchAccountBtnClick() {
    Lumox::Hub::Instance().Disconnect(true);
}

void EnterGameUILogic::OnEnterGameBtnClick() {
    const GameWorld* world = GetOrChooseWorld();
    if (!world) return;
    // Returns before the reset, so during maintenance the mark is kept for the next attempt.
    if (world->State == GameWorld::eState::Down)
        return UIStack::Instance()->GetDialog().Alert(Localizer::GetString("ID_LUMOX_SERVER_MAINTENANCE_TITLE"));
    // The endpoint processes requests in order, so the character is reset before the player enters the world.
    if (worldToReset == world->Id) ResetCharacter(world->Id);
    // Must follow the comparison above, which needs the mark. Clearing it also keeps a second
    // press from sending another reset.
    SetWorldToReset({});
    // Captures the id rather than the pointer, so the closure doesn't rely on the world list
    // staying unchanged.
    LeaveLoginScreens([worldId = world->Id] { LoginManager::Instance().EnterGame({{"worldId", worldId}}); }, true);
}

}  // namespace game
