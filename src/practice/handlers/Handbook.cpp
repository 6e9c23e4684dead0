/*
 * Answers the requests for a player's handbooks of partner cards. ReadBooks builds new tables for
 * books 1 to 11 from the stored data, a handler changes cards or a level in them, and Reply wraps
 * all the books for the client. A change therefore exists in the reply and not in the player table
 * that was passed in.
 */
#include "core/json/Dot.h"
#include "practice/Handler.h"

namespace practice {

using namespace QZ;

namespace {

constexpr int kCards = 5;
constexpr int kOpenCards = 3;
constexpr int kTopBreakLevel = 7;

Table MakeCard(const char* state) {
    return {{"useStats", state}};
}

/// Returns a copy of the player's handbooks by id. At first, they only contain one fire partner.
Table ReadBooks(const Table& player) {
    Table books;
    for (int id = 1; id <= 11; ++id) {
        const Value& stored = Dot::Find("mannualInfo.mannualInfo." + ToText(id), player);
        List cards;
        for (int position = 0; position < kCards; ++position) {
            // Stands in when nothing is stored for the book: positions 0 to 2 are open, 3 and 4
            // are locked.
            Value card = MakeCard(position < kOpenCards ? "Empty" : "Lock");
            if (id == 3 && position == 0) card = Table{{"useStats", "Filled"}, {"id", "101"}};
            cards.Add(stored ? Dot::Array("buddyInfo", stored)[position] : card);
        }
        books.Set(ToText(id), Table{{"type", id}, {"break", Dot::Integer("break", stored, 0)}, {"buddyInfo", cards}});
    }
    return books;
}

void SetCard(const Table& books, const Value& type, const Value& position, const Table& card) {
    Table book = Dot::Object(type.ToText(), books);
    List cards;
    // The size of the new list is the position of the card at hand. Positions are compared as
    // text, so the number 2 and the text "2" mean the same card, and a position outside 0 to 4
    // changes nothing.
    for (const Value& old : Dot::Array("buddyInfo", book))
        cards.Add(ToText(cards.Size()) == position.ToText() ? Value(card) : old);
    book.Set("buddyInfo", cards);
}

Table Reply(const Table& books, const char* flagName = nullptr, const Table& flag = {}) {
    Table handbook{{"mannualInfo", books}};
    if (flagName) handbook.Set(flagName, flag);
    return {{"mannualInfo", handbook}};
}

Table Insert(const Table& request, const Table& player) {
    const Table books = ReadBooks(player);
    SetCard(books, request["type"], request["position"], {{"useStats", "Filled"}, {"id", request["heroId"]}});
    return Reply(books);
}

Table Remove(const Table& request, const Table& player) {
    const Table books = ReadBooks(player);
    SetCard(books, request["type"], request["position"], MakeCard("Empty"));
    return Reply(books);
}

Table Exchange(const Table& request, const Table& player) {
    const Table books = ReadBooks(player);
    // The old place is emptied first, so that a partner moved onto its own place stays there. A
    // card that was in the new place is overwritten, not moved back.
    SetCard(books, request["fromType"], request["fromPosition"], MakeCard("Empty"));
    SetCard(books, request["toType"], request["toPosition"], {{"useStats", "Filled"}, {"id", request["heroId"]}});
    return Reply(books);
}

Table Unlock(const Table& request, const Table& player) {
    const Table books = ReadBooks(player);
    SetCard(books, request["type"], request["position"], MakeCard("Empty"));
    return Reply(books, "unlock", {{"unlock", true}, {"position", request["position"]}});
}

Table BreakThrough(const Table& request, const Table& player) {
    const Table books = ReadBooks(player);
    Table book = Dot::Object(request["type"].ToText(), books);
    // An unknown type gives an empty book, whose level falls back to 7, so it is refused like a
    // finished one. Books from ReadBooks have a level, 0 at first.
    const int level = Dot::Integer("break", book, kTopBreakLevel) + 1;
    if (level > kTopBreakLevel) return Handler::Refuse("The handbook is at its highest level");
    book.Set("break", level);
    return Reply(books, "breakThrough", {{"break", true}, {"currentlevel", level}});
}

const Handler list("/buddy_mannual/getMannualInfo",
                   [](const Table&, const Table& player) { return Reply(ReadBooks(player)); });
const Handler insert("/buddy_mannual/insertBuddyInMannual", Insert);
const Handler remove("/buddy_mannual/removeBuddyFromMannual", Remove);
const Handler exchange("/buddy_mannual/exchangeBuddyFromMannual", Exchange);
const Handler unlock("/buddy_mannual/unlock", Unlock);
const Handler breakThrough("/buddy_mannual/break", BreakThrough);

}  // namespace

}  // namespace practice
