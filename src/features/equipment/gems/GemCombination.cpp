/*
 * Keeps the gems chosen for combining as local copies and takes each one out of its inventory
 * stack. The list at kGems holds one path per slot, which leads to a copy with a count of 1. Put
 * and Return are opposites and keep the total number of gems unchanged, while Discard drops the
 * copies without refilling the stacks. FindSix empties the slots and fills them again from the
 * bag.
 */
#include "features/equipment/gems/GemCombination.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Format.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/gems/SocketingViewGemItem.h"
#include "gamedata/Messages.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/DataLookup.h"

#include <algorithm>

namespace game {

using namespace QZ;

namespace {

constexpr int32_t kTargetAtTop = 902082;
constexpr int32_t kGemTooHigh = 902083;

Value Read(const std::string& path) {
    return DataLookup::GetLookupData<Value>(path);
}

// The stack's own path is appended to this. A gem from inventory.57 in slot 2 is copied to
// blacksmith.combine.2.inventory.57, and Return cuts off the prefix to find the stack again.
std::string GetCopyPrefix(int slot) {
    return Format("blacksmith.combine.{0}.", slot);
}

std::string GetCopy(int slot) {
    return DataLookup::GetLookupData<std::string>(GemCombination::GetEntry(slot));
}

// Stores the whole list anew with one entry replaced, so widgets that follow kGems see a change.
void SetCopy(int slot, const Value& path) {
    List entries;
    for (int i = 0; i < GemCombination::kSlots; ++i) entries.Add(i == slot ? path : Read(GemCombination::GetEntry(i)));
    Blacksmith::Store(GemCombination::kGems, entries);
}

Table CopyOne(const Value& gem, const char* location) {
    // Cloned, so that the new count and location don't alter the stack in the inventory.
    Table copy = Dot::Object("", DataLookupsCache::CloneData(gem));
    copy.Set("num", 1);
    copy.Set("location", location);
    return copy;
}

Value GetTarget() {
    return Read(DataLookup::GetLookupData<std::string>(GemCombination::kTarget));
}

/// The gems in the bag, sorted by quality (lowest first), then by level (highest first).
std::vector<Value> GetSpareGems() {
    std::vector<Value> gems;
    for (const auto& [id, item] : DataLookup::GetLookupData<Table>("inventory")) {
        if (Dot::String("system", item, "") == "Gem" && Dot::String("location", item, "") == "bag_items")
            gems.push_back(item);
    }
    std::ranges::stable_sort(gems, {}, [](const Value& gem) {
        // The minus sign puts high levels first. Quality 1 with level 5 comes before quality 1
        // with level 3, and both come before quality 2 with level 9.
        return std::pair(Dot::Integer("qualityLevel", gem, 0), -Dot::Long("level", gem, 0));
    });
    return gems;
}

}  // namespace

std::string GemCombination::GetEntry(int slot) {
    return Format("{0}[{1}]", kGems, slot);
}

void GemCombination::Put(int slot, const std::string& stack) {
    // Must happen before the stack is read, because the old gem may belong to the same stack and
    // raise its count or bring it back.
    Return(slot);
    const Value gem = Read(stack);
    if (!gem) return;
    const int32_t count = Dot::Integer("num", gem, 0);
    const std::string copy = GetCopyPrefix(slot) + stack;
    Blacksmith::Store(copy, CopyOne(gem, "socket"));
    // A stack of 5 becomes 4. The last gem removes the entry, so no stack with a count of 0 is
    // left.
    if (count > 1) Blacksmith::Store(stack + ".num", count - 1);
    else Blacksmith::Store(stack, nullptr);
    SetCopy(slot, copy);
}

std::string GemCombination::Return(int slot) {
    const std::string copy = GetCopy(slot);
    const Value gem = Read(copy);
    if (!gem) return "";
    const std::string stack = copy.substr(GetCopyPrefix(slot).size());
    // If the stack is gone because its last gem was taken, it is created again from the copy with
    // a count of 1.
    if (const Value rest = Read(stack)) Blacksmith::Store(stack + ".num", Dot::Long("num", rest, 0) + 1);
    else Blacksmith::Store(stack, CopyOne(gem, "bag_items"));
    // The entry is emptied before the copy is deleted, so that it doesn't point to a missing gem
    // in between.
    SetCopy(slot, nullptr);
    Blacksmith::Store(copy, nullptr);
    return stack;
}

void GemCombination::ReturnAll() {
    for (int slot = 0; slot < kSlots; ++slot) Return(slot);
}

void GemCombination::Discard() {
    // The copies are found through the list, so they must be deleted before the list is reset.
    for (int slot = 0; slot < kSlots; ++slot) Blacksmith::Store(GetCopy(slot), nullptr);
    Blacksmith::Store(kGems, List(std::vector<Value>(kSlots)));
}

int32_t GemCombination::GetTargetGemLevel() {
    if (!Dot::Find("level", GetTarget())) Debug::LogError("this target gem level is error");
    return Dot::Integer("level", GetTarget(), 0);
}

bool GemCombination::CheckTargetLevel() {
    if (GetTargetGemLevel() < SocketingViewGemsToSocketSlot::kTopGemLevel) return true;
    ShowMessage(kTargetAtTop);
    return false;
}

bool GemCombination::CheckChosenLevels() {
    for (int slot = 0; slot < kSlots; ++slot) {
        // A gem of the target's own level is allowed. An empty slot reads as level 0.
        if (Dot::Integer("level", Read(GetCopy(slot)), 0) <= GetTargetGemLevel()) continue;
        ShowMessage(kGemTooHigh);
        return false;
    }
    return true;
}

void GemCombination::FindSix() {
    if (!CheckTargetLevel()) return;
    // Done before the bag is read, so that gems already in the slots can be chosen again.
    ReturnAll();
    const std::vector<Value> gems = GetSpareGems();
    std::vector<std::string> found;
    for (const Value& gem : gems) {
        // The different defaults keep a gem without a type from matching a missing target.
        const bool isOfType = Dot::Integer("type", gem, 0) == Dot::Integer("type", GetTarget(), -1);
        if (!isOfType || Dot::Integer("level", gem, 0) > GetTargetGemLevel()) continue;
        // Limits a stack to the places still free. With two left, a stack of 5 adds its path twice
        // and later stacks add nothing. Put then takes one gem for each path.
        const int count = std::clamp(Dot::Integer("num", gem, 0), 0, kSlots - int(found.size()));
        found.insert(found.end(), count, "inventory." + Dot::String("inventory_id", gem, ""));
    }
    if (found.empty() && !gems.empty()) ShowMessage(kGemTooHigh);
    for (int slot = 0; slot < std::ssize(found); ++slot) Put(slot, found[slot]);
}

}  // namespace game
