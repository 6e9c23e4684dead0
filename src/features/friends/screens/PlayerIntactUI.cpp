/*
 * Shows the popup for a selected player of the current scene and sends ratings, provocations and
 * challenges. A PlayerSelectedEvent or a call of SetUid chooses the player, and the lookups then
 * read the scene's data anew each time. The toggles mirror what SocialIntactManager has recorded:
 * a click first resets them, and a successful reply is recorded before they are redrawn. Ratings
 * and provocations share the Requesting flag, so that one has to be answered before the next is
 * sent. The lookups and the two challenge checks are static and work without a popup.
 */
#include "features/friends/screens/PlayerIntactUI.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceUtil.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendUtil.h"
#include "features/friends/SocialIntactManager.h"
#include "features/friends/duels/InvitesMessage.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "render/atlas/DynamicUISprite.h"
#include "scenes/SceneLogicManager.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIController.h"

namespace game {

using namespace QZ;
using Lumox::SocialIntactManager;

DESCRIBE_MEMBERS(PlayerIntactUI, m_Container, m_Icon, m_PlayerName, m_Level, m_Like, m_UnLike, m_Provoke, OnIconClick,
                 OnLikeClick, OnUnLikeClick, OnProvokeClick, OnChallengeClick)

namespace {

constexpr int32_t kNotBeatenMsgId = 902077;
constexpr int32_t kAlreadyProvokedMsgId = 902078;
constexpr int32_t kRedNamedAllyMsgId = 902095;
constexpr int32_t kChallengedMsgId = 902145;

// Set in OnCreated, so Instance finds nothing before that.
Global<Ref<PlayerIntactUI>> popup;

// The players of a scene are stored by uid below its type: for a scene type S and the uid 42, the
// path is "S.pl.42".
const Value& GetScenePlayer(int64_t uid) {
    return Dot::Find(Format("{0}.pl.{1}", SceneLogicManager::getMultyPlayerSceneType(), uid), GetPlayerData());
}

}  // namespace

PlayerIntactUI* PlayerIntactUI::Instance() {
    if (!*popup) Debug::LogWarning("PlayerIntactUI is not Init");
    return popup->Get();
}

void PlayerIntactUI::OnCreated() {
    *popup = this;
    EventManager::AddListener<PlayerSelectedEvent>({this, [this](auto& event) { SetUid(event.PlayerId); }});
    // The popup stays hidden until SetUid opens it for a player.
    m_Container->GetSceneObject().SetActive(false);
}

void PlayerIntactUI::SetUid(int64_t uid) {
    m_Uid = uid;
    // The view is filled before it opens, so the previous player doesn't show up in it. For 0,
    // UpdateView returns at once and the old content stays while the popup closes.
    UpdateView();
    if (uid != 0) m_Container->Open();
    else m_Container->Close();
}

void PlayerIntactUI::UpdateView() {
    if (m_Uid == 0) return;
    m_Icon->SetSpriteName(GetIconByUid(m_Uid, "Main"));
    m_PlayerName->SetText(GetNameByUid(m_Uid));
    m_Level->SetText(GetLevelByUid(m_Uid));
    const bool isLiked = SocialIntactManager::IsLike(m_Uid);
    const bool isUnliked = SocialIntactManager::IsUnLike(m_Uid);
    m_Like->SetValue(isLiked, false);
    // The two ratings exclude each other. A liked player shows only the like toggle, an unliked
    // one only the other, and an unrated player shows both.
    m_Like->GetSceneObject().SetActive(!isUnliked);
    m_UnLike->SetValue(isUnliked, false);
    m_UnLike->GetSceneObject().SetActive(!isLiked);
    m_Provoke->SetValue(SocialIntactManager::IsProvoke(m_Uid), false);
}

// Lookups

std::string PlayerIntactUI::GetIconByUid(int64_t uid, const std::string& type) {
    // Goes from the player's template to the character and on to its hero. A hero icon "A" with
    // the type "Main" gives the sprite "A_Main". Without a template or hero the name is empty.
    const std::string templateId = Dot::String("tid", GetScenePlayer(uid), "");
    if (templateId.empty()) return {};
    auto& characters = CharacterTemplateManager::Instance();
    const auto hero = characters.GetHeroInfo(characters.TemplateidToCharacterid(templateId));
    return hero ? hero->icon + "_" + type : "";
}

std::string PlayerIntactUI::GetNameByUid(int64_t uid) {
    return Dot::String("un", GetScenePlayer(uid), "");
}

std::string PlayerIntactUI::GetGangNameByUid(int64_t uid) {
    return Dot::String("gang_name", GetScenePlayer(uid), "");
}

int32_t PlayerIntactUI::GetLevelByUid(int64_t uid) {
    return Dot::Integer("level", GetScenePlayer(uid), 0);
}

int32_t PlayerIntactUI::GetFightByUid(int64_t uid) {
    return Dot::Integer("fight", GetScenePlayer(uid), 0);
}

int32_t PlayerIntactUI::GetAidByUid(int64_t uid) {
    // The log tells a missing value from a stored one; the caller gets 0 if it is missing.
    if (!Dot::Find("aid", GetScenePlayer(uid)))
        Debug::LogError("playerIntact SearchDataByID aid fail scenename={0}",
                        SceneLogicManager::getMultyPlayerSceneType());
    return Dot::Integer("aid", GetScenePlayer(uid), 0);
}

bool PlayerIntactUI::GetIsRedName(int64_t uid) {
    // A player without this entry counts as not red-named, and only the log shows the difference.
    if (!Dot::Find("state.R", GetScenePlayer(uid)))
        Debug::Log("<color=red>searchdata redname fail uid=</color>{0}", uid);
    return Dot::Bool("state.R", GetScenePlayer(uid), false);
}

// Buttons

void PlayerIntactUI::BeginClick() {
    // The click handlers for ratings, provocations and challenges call this before their own
    // checks. If one of them returned earlier, the toggle would stay as the tap had left it.
    InputBlockerManager::Instance().Block(InputBlockReason::UI_GUIDE_FOBIDDEN, 0.2f);
    // The tap has switched a toggle. Undo this, because it must only change after the server's reply.
    UpdateView();
}

void PlayerIntactUI::OnIconClick() {
    DataLookupsCache::Instance().CacheData("intact.player", m_Uid);
    // The player needn't be in any friend list, so the data for the panel is put together from the
    // scene. Fields that aren't set here, such as Head, keep their defaults.
    BaseFriendData player;
    player.Uid = m_Uid;
    player.Name = GetNameByUid(m_Uid);
    player.Level = GetLevelByUid(m_Uid);
    player.Fight = GetFightByUid(m_Uid);
    player.AlliName = GetGangNameByUid(m_Uid);
    FriendUtil::OpenPlayerInfoPanel(player);
}

void PlayerIntactUI::Rate(bool isLiked) {
    BeginClick();
    // A player can be rated once: an existing like or unlike rules out both.
    if (SocialIntactManager::IsLike(m_Uid) || SocialIntactManager::IsUnLike(m_Uid) || Requesting) return;
    // The uid is captured because the popup may show someone else when the reply arrives. The
    // rating is recorded for the player it was meant for, while UpdateView redraws the current
    // one.
    const FriendManager::Done onRated{this, [this, uid = m_Uid, isLiked](bool succeeded) {
                                          Requesting = false;
                                          if (succeeded) SocialIntactManager::NoteLike(uid, isLiked);
                                          UpdateView();
                                      }};
    auto& friends = FriendManager::Instance();
    // The return value becomes the flag, so a call that returns false leaves the buttons free for
    // another try.
    Requesting = isLiked ? friends.Like(m_Uid, onRated) : friends.UnLike(m_Uid, onRated);
}

void PlayerIntactUI::OnProvokeClick() {
    BeginClick();
    if (!SocialIntactManager::IsMyLoser(m_Uid)) return ShowMessage(kNotBeatenMsgId);
    if (SocialIntactManager::IsProvoke(m_Uid)) return ShowMessage(kAlreadyProvokedMsgId);
    // Tests and sets the flag in one step. It comes after the checks with a message, because
    // returning from those with the flag set would block further requests.
    if (std::exchange(Requesting, true)) return;
    const auto onProvoke = [this, uid = m_Uid](Lumox::Response& response) {
        // Cleared before the result is checked, so the player can try again after a failure.
        Requesting = false;
        Debug::Log("OnProvoke: {0}", response.text);
        if (!response.sucessful) return ShowFailure(response);
        SocialIntactManager::NoteProvoke(uid);
        UpdateView();
    };
    SocialIntactManager::Instance().Provoke(m_Uid, {this, onProvoke});
}

void PlayerIntactUI::OnChallengeClick() {
    BeginClick();
    if (!CheckChallenge(m_Uid)) return;
    // The name is read when the challenge is sent, since the lookup would be empty if the player
    // had left the scene by the time of the reply. The callback doesn't use the popup itself.
    SocialIntactManager::Instance().InvitePVP(m_Uid, [name = GetNameByUid(m_Uid)](Lumox::Response& response) {
        if (!CheckChallengeReply(response)) return;
        // The timeout starts only when the reply has passed the check, so a refused challenge
        // doesn't start it.
        SocialIntactManager::Instance().StartChallengeTimeout();
        FriendUtil::ShowMessageAbout(kChallengedMsgId, name);
    });
}

bool PlayerIntactUI::CheckChallenge(int64_t uid) {
    if (AllianceUtil::GetIsInTransferDart("ID_PLAYER_NO_BLANK")) return false;
    // All three conditions must hold. A red-named player with an aid of 0 belongs to no alliance
    // and can be challenged, and so can an ally without a red name.
    const bool isRedNamedAlly = GetIsRedName(uid) && GetAidByUid(uid) > 0 && AllianceUtil::GetIsInAlliance(uid);
    if (isRedNamedAlly) ShowMessage(kRedNamedAllyMsgId);
    return !isRedNamedAlly;
}

bool PlayerIntactUI::CheckChallengeReply(const Lumox::Response& response) {
    Debug::Log("OnChallengeCallback: {0}", response.text);
    if (!response.sucessful) {
        ShowFailure(response, {}, AlertLabels::Confirm());
        return false;
    }
    // Here 0 and 1 both mean that no answer can be expected, and both show the same message. A
    // reply without errCode gives -1 and counts as a sent challenge, like any other number.
    const int32_t errCode = Dot::Integer("errCode", response.hashtable(), -1);
    if (errCode != 0 && errCode != 1) return true;
    if (errCode == 1) Debug::Log("receivePkRequest = false");
    ShowMessage(InvitesMessage::kNoAnswerMsgId);
    return false;
}

}  // namespace game
