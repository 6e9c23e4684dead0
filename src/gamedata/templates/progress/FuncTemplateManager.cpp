/*
 * Keeps the table of the game's functions and opens their views on request. The registered reader
 * fills the index, and OpenFunc then takes an id through a chain of checks: the template must
 * exist, the player's level must suffice, and escorting or robbing must meet conditions of its
 * own. What passes goes to a callback from the hooks, which have to be set before a view can open.
 * A refusal ends the call early, with a message or a log entry.
 */
#include "gamedata/templates/progress/FuncTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "gamedata/AllianceHooks.h"
#include "gamedata/Messages.h"
#include "gamedata/schema/Guide.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/ActivityTimes.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::FuncTemplateManager, &FuncTemplateManager::InitFromDataCache);

static constexpr int32_t escortActivity = 9005;

// Messages
static constexpr int32_t levelTooLow = 902014;
static constexpr int32_t escortIsClosed = 902057;
static constexpr int32_t rankTooLowToRob = 902099;
static constexpr int32_t noAllianceToEscort = 902110;
static constexpr int32_t noAllianceToRob = 902111;

/// Functions whose view has another name. These take no parameter.
static const OrderedMap<std::string, std::string> otherViews{
    {"PartnerHandbookHudView", "PartnerHandbookHudView"},
    {"ArenaView", "ArenaHudUI"},
    {"ExpeditionHud", "ExpeditionUI"},
    {"GoldBuyView", "GoldNormalBuy"},
    {"LadderView", "LadderUI"},
};

static FuncTemplate ParseFunc(const VQ::DataCache::FunctionInfo& row) {
    return {
        .id = row.Id(),
        .ui_model = GetString(row.UiModel()),
        .display_name = GetString(row.DisplayName()),
        .condition = GetString(row.Condition()),
        .parameter = GetString(row.Parameter()),
    };
}

int32_t FuncTemplate::NeedLevel() const {
    // An empty condition gives 0, but so does "soon", which IsConditionOK refuses. A 0 from here
    // therefore doesn't prove that the function is open.
    return ParseInt32(condition).value_or(0);
}

bool FuncTemplate::IsConditionOK() const {
    if (condition.empty()) return true;
    const auto level = ParseInt32(condition);
    // Without a parsed number the result is false before the player's level is even read. For
    // "10", level 9 is refused and level 10 passes.
    return level && BalanceResourceUtil::GetUserLevel() >= *level;
}

FuncTemplateManager& FuncTemplateManager::Instance() {
    static Global<FuncTemplateManager> manager;
    return *manager;
}

FuncHooks& FuncTemplateManager::GetHooks() {
    static Global<FuncHooks> hooks;
    return *hooks;
}

void FuncTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionGuide& tables) {
    functions.Read(tables.Functions(), ParseFunc, &FuncTemplate::id, "InitFuncTbl: {0} exists");
}

std::shared_ptr<const FuncTemplate> FuncTemplateManager::GetFunc(int32_t id) const {
    return functions.Get(id, "GetFunc: func not found, id = {0}");
}

/// Why the player can't escort goods, or rob those of others, as the id of a message.
static std::optional<int32_t> FindObstacle(const std::string& view) {
    const AllianceHooks& alliance = GetAllianceHooks();
    if (view == "DartTransferView") {
        // The time comes before the membership, so while the escort is closed a player without an
        // alliance is told that, and not to join one.
        if (!ActivityUtil::IsTimeOk(escortActivity)) return escortIsClosed;
        if (!alliance.isMember()) return noAllianceToEscort;
    } else if (view == "DartRobView") {
        if (!alliance.isMember()) return noAllianceToRob;
        const int32_t rank = BalanceResourceUtil::ArenaRank();
        // The rank counts from 1 here: with a limit of 100, ranks 1 to 100 may rob and 101 may
        // not. A value below 1 is no place at all and is refused with the same message.
        if (rank < 1 || rank > alliance.getRobArenaRankLimit()) return rankTooLowToRob;
    }
    return std::nullopt;
}

void FuncTemplateManager::OpenFunc(int32_t id, const Value& parameter) {
    // This shared pointer must live until the end of the call, because view refers to a string
    // inside the template.
    const auto function = Instance().GetFunc(id);
    if (!function) return;
    const std::string& view = function->ui_model;
    if (!function->IsConditionOK()) return ShowMessage(levelTooLow, {{"0", function->condition}});
    if (const auto obstacle = FindObstacle(view)) return ShowMessage(*obstacle);

    const auto& openView = GetHooks().openView;
    const auto& openAlliance = GetAllianceHooks().open;
    const bool isAlliance = view == "AllianceView";
    // Looks only at the callback that this view needs, so a missing alliance callback doesn't stop
    // the other views.
    const bool canOpen = isAlliance ? bool(openAlliance) : bool(openView);
    if (!canOpen) return Debug::LogError("OpenFunc: no screens are loaded that could open {0}", view);
    if (isAlliance) return openAlliance();
    // The caller's parameter is dropped here: "ArenaView" with 5 opens "ArenaHudUI" with none.
    if (const auto* other = otherViews.Find(view)) return openView(*other, {});
    const auto* rules = parameter.As<std::string>();
    // A string names the rules to show: "arena_Rules" becomes the text id "ID_ARENA_RULES", and
    // the view gets the localized text. With no string, the view opens below with the parameter as
    // it came.
    if (view == "RuleUIView" && rules) return openView(view, Localizer::GetString("ID_" + ToUpper(*rules)));
    openView(view, parameter);
}

}  // namespace game
