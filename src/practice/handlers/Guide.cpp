/*
 * Answers requests for the guide's progress, which is passed on as one value without looking into
 * it, and for a player's first coin.
 */
#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice {
namespace {

using namespace QZ;

const Handler getCompleted("/users/guide_getCompleted", [](const Table&, const Table& player) -> Table {
    return {{"guideNodeInfo", Dot::String("guideNodeInfo", player, "")}};
});

const Handler saveCompleted("/users/guide_saveCompleted", [](const Table& request, const Table&) -> Table {
    return {{"guideNodeInfo", request["guideNodeInfo"]}};
});

const Handler claimFirstCoin("/miner/checkAndAddInitDiamond", [](const Table&, const Table& player) -> Table {
    // The flag is set in the same reply as the 5 diamonds, so a second claim changes nothing.
    if (Dot::Bool("hasFirstCoin", player, false)) return {};
    return {{"hasFirstCoin", true},
            {"res", Table{{"diamond", Table{{"v", Dot::Double("res.diamond.v", player, 0) + 5}}}}}};
});

}  // namespace
}  // namespace practice
