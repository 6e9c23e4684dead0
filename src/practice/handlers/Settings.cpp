#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice {

using namespace QZ;

namespace {

Table WithDiamonds(int diamonds) {
    return {{"hc", Table{{"v", diamonds}}}};
}

const Handler rename("/account/name", [](const Table& request, const Table& player, const Table& players) -> Table {
    constexpr int kPrice = 300;
    for (const auto& [uid, other] : players) {
        if (Dot::Find("user.name", other) == request["name"]) return Handler::Refuse("This name is taken");
    }
    const Table user{{"name", request["name"]}};
    // The mine sends the same request, but its players may have no diamonds.
    const int diamonds = Dot::Integer("res.hc.v", player, 0);
    if (diamonds < kPrice) return {{"user", user}};
    return {{"user", user}, {"res", WithDiamonds(diamonds - kPrice)}};
});

const Handler redeem("/giftcode/redeem", [](const Table& request, const Table& player) -> Table {
    constexpr int kUnknownCodeMessage = 902118, kUsedCodeMessage = 902119;
    const auto refuse = [](int message) { return Table{{"@error", message}, {"fatal", false}, {"retry", false}}; };
    if (request["code"].ToText() != "WELCOME500") return refuse(kUnknownCodeMessage);
    if (Dot::Bool("giftCodeUsed", player, false)) return refuse(kUsedCodeMessage);
    return {{"giftCodeUsed", true}, {"res", WithDiamonds(Dot::Integer("res.hc.v", player, 0) + 500)}};
});

}  // namespace

}  // namespace practice
