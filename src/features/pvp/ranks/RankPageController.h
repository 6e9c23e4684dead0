#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/Component.h"
#include "features/pvp/ranks/RankItems.h"
#include "service/Response.h"

namespace engine {
class Label;
}

namespace game {

class UIServerRequest;

/// The position of the player's own entry in a board's list: none, before the rows, or among them, found by its id.
ENUM(eOwnEntry, None, First, ByPlayerId)

/// Base of the leaderboards. A page requests its list once, when it starts, with the UIServerRequest on its object.
class RankPageController : public Component {
    DESCRIBE(RankPageController, Component)
public:
    /// The list's path, in the reply and in the player's data.
    std::string m_PageDataPath;
    eOwnEntry ownEntry = eOwnEntry::None;
    Ref<Label> m_localPlayerRankLabel;
    Ref<Label> m_localPlayerRankOutOfRangeLabel;
    /// For this many seconds after a request, the board shows the cached list.
    int32_t m_FreshDataDeltaTime = 2;

    void FetchDataRemote();
    void FetchDataLocalAndShow();
    void OnFetchData(QZ::Lumox::Response& result);
    void OnStarted() override;

protected:
    virtual bool NeedRefreshData();
    virtual void UpdateUI(const List& /*array*/) {}

private:
    Ref<UIServerRequest> m_UIServerRequest;
};

class GangRankController : public RankPageController {
    DESCRIBE(GangRankController, RankPageController)
public:
    Ref<GangRankGridScroll> m_gridScroll;

protected:
    void UpdateUI(const List& array) override;
};

class PersonalRankController : public RankPageController {
    DESCRIBE(PersonalRankController, RankPageController)
public:
    Ref<PersonalRankGridScroll> m_gridScroll;
    /// The maximum number of rows, for boards with the player's entry among the rows.
    int32_t m_maxCount = 50;

protected:
    void UpdateUI(const List& array) override;
};

/// Shows the player's rank on the fight board outside of the rank screen, with the UIServerRequest on its object. No
/// screen has it, as the rank screen shows the same.
class PersonalFightRankDataPrepareComponent : public Component {
    DESCRIBE(PersonalFightRankDataPrepareComponent, Component)
public:
    Ref<Label> m_localPlayerRankLabel;
    Ref<Label> m_localPlayerRankOutOfRangeLabel;

    void OnFetchData(QZ::Lumox::Response& result);
    void OnStarted() override;
};

}  // namespace game
