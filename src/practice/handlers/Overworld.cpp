/*
 * Each handler answers one numbered push call, and replies that carry data go back as messages to
 * "OverworldManager", numbered too. Call 4 stores the current hero, calls 5 and 8 save a position
 * under that hero, and call 3 reads it back. Call 4 must therefore come first, or a position is
 * stored under the wrong hero. The only other player to meet is one fixed neighbour.
 */
#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice {

namespace {

using namespace QZ;

// The hub level of the dungeons. The client sends numbered calls over the push channel, and gets the answers there.

/// A player who is always online.
constexpr int64_t kNeighbour = 9005;

Table Tell(const std::string& message, const Table& payload) {
    return {{"@async", List{Table{{"component", "OverworldManager"}, {"message", message}, {"payload", payload}}}}};
}

const Handler enter("/push/4", [](const Table& request, const Table&) -> Table {
    return {{"overworld", Table{{"hero", Dot::Integer("arguments.c", request, 0)}}}};
});

/// Stores the start position for the hero's next visit, if the request has one.
Table KeepPlace(const Table& request, const Table& player) {
    // Only the x coordinate decides whether there is a position. Without it the stored place stays
    // as it was, and a missing y or z counts as 0.
    if (!Dot::Search("arguments.saveX", request)) return {};
    const Table place{{"x", Dot::Single("arguments.saveX", request, 0)},
                      {"y", Dot::Single("arguments.saveY", request, 0)},
                      {"z", Dot::Single("arguments.saveZ", request, 0)}};
    return {{"overworld", Table{{"places", Table{{Dot::String("overworld.hero", player, ""), place}}}}}};
}
const Handler leave("/push/5", KeepPlace);
const Handler updateAttributes("/push/8", KeepPlace);

const Handler getPlace("/push/3", [](const Table& request, const Table& player) -> Table {
    const int hero = Dot::Integer("arguments.c", request, 0);
    const Table place = Dot::Object("overworld.places." + ToText(hero), player, {});
    // "n" is 1 for a hero without a stored place. No axes are sent then.
    Table answer{{"c", hero}, {"n", place.Empty() ? 1 : 0}};
    for (const auto& [axis, value] : place) answer.Set(axis, value);
    return Tell("7", answer);
});

const Handler getPeers("/push/1", [](const Table& request, const Table&) -> Table {
    // The client lists the players it knows in "k", and the neighbour is announced only if not
    // among them.
    List peers{kNeighbour};
    for (const Value& known : Dot::Array("arguments.k", request, {})) {
        if (Dot::Long("", known, 0) == kNeighbour) peers = {};
    }
    return Tell("3", {{"p", peers}});
});

const Handler getAttributes("/push/6", [](const Table& request, const Table&) -> Table {
    // Other ids get an empty answer and no message.
    if (Dot::Long("arguments.u", request, 0) != kNeighbour) return {};
    const Table neighbour{{"initialData", true}, {"name", "Mira"},  {"playerName", "Mira"}, {"class", 4},
                          {"gender", 1},         {"positionX", -3}, {"positionY", 0},       {"positionZ", 2}};
    return Tell("1", {{"u", kNeighbour}, {"a", neighbour}});
});

}  // namespace

}  // namespace practice
