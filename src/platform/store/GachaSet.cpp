/*
 * Turns the server's JSON for gacha machines and draws into plain structs, and those into text for
 * logs. Construction runs from the outside in: a set builds its boxes, and a box its costs and
 * prizes, each from its own part of the data. Missing fields get an empty string or 0 instead of
 * raising an error, so whether an object is usable is decided afterwards by IsValid where a type
 * has it.
 */
#include "platform/store/GachaSet.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

#include <algorithm>

namespace QZ::Lumox {

// Each prize ends with a comma, the last one too, as in "x->1,y->3,". The tests compare this text
// exactly.
static std::string ListPrizes(const std::vector<GachaPossiblePrize>& prizes) {
    std::string text;
    for (const GachaPossiblePrize& prize : prizes) text += prize.Type + "->" + prize.Data + ",";
    return text;
}

GachaPossiblePrize::GachaPossiblePrize(const Value& data)
    : Type(Dot::String("type", data, "")), Data(Dot::String("data", data, "")) {}

GachaBoxSpendInfo::GachaBoxSpendInfo(const Value& data)
    : Cost(Dot::Integer("cost", data, 0)), Xp(Dot::Integer("xp", data, 0)) {}

std::string GachaBoxSpendInfo::ToString() const {
    return Debug::Format("Cost:{0} Xp:{1}", Cost, Xp);
}

// The index is handed in because the data doesn't hold it. Two similar keys differ in meaning:
// "token" names the token, "tokenc" holds the cost in tokens. A currency that is missing gets a
// cost of 0, which can't be told from a cost sent as 0.
GachaBox::GachaBox(int32_t index, const Value& data)
    : Name(Dot::String("name", data, "")),
      Index(index),
      Token(Dot::String("token", data, "")),
      Image(Dot::String("image", data, "")),
      Multiplier(Dot::Integer("multiplier", data, 0)),
      SoftCurrency(Dot::Object("sc", data)),
      HardCurrency(Dot::Object("hc", data)),
      Tokens(Dot::Object("tokenc", data)),
      PossiblePrizes(Dot::List<GachaPossiblePrize>("possiblePrizes", data)) {}

std::string GachaBox::ToString() const {
    return Debug::Format("Name:{0} Index:{1} Multiplier:{2} SC:{3} HC:{4} Token:{5} PossiblePrizes:{6}", Name, Index,
                         Multiplier, SoftCurrency.ToString(), HardCurrency.ToString(), Tokens.ToString(),
                         ListPrizes(PossiblePrizes));
}

GachaSet::GachaSet(const Value& data)
    : Version(Dot::String("version", data, "")),
      Name(Dot::String("name", data, "")),
      PossiblePrizes(Dot::List<GachaPossiblePrize>("possiblePrizes", data)) {
    for (const Value& image : Dot::Array("attracts", data)) {
        if (auto* text = image.As<std::string>()) AttractImages.push_back(*text);
    }
    // The server sends the latest last, and the machines show the first.
    std::ranges::reverse(AttractImages);
    // Only the set's list is turned round; the lists inside the boxes stay as sent.
    std::ranges::reverse(PossiblePrizes);

    int32_t index = 0;
    for (const Value& entry : Dot::Array("boxes", data)) {
        // The index goes up before the box is checked, so it stays the position in the server's
        // list. If the second of three entries is invalid, the boxes kept have the indexes 0 and
        // 2. Don't use Index to look into Boxes.
        const GachaBox box(index++, Dot::Object("", entry));
        if (box.IsValid()) Boxes.push_back(box);
    }
}

std::string GachaSet::ToString() const {
    std::string images;
    for (const std::string& image : AttractImages) images += (images.empty() ? "" : ",") + image;
    return Debug::Format("Name:{0} Boxes:{3} Attracts:{1} PossiblePrizes:{2}", Name, images, ListPrizes(PossiblePrizes),
                         Boxes.size());
}

GachaPickItem::GachaPickItem(const Value& data)
    : RewardType(Dot::String("type", data, "")),
      RewardData(Dot::String("data", data, "")),
      RewardCount(Dot::Integer("quantity", data, 0)) {
    // The count may come under either key. "quantity" goes first, and "count" is read if that is
    // missing or 0.
    if (RewardCount == 0) RewardCount = Dot::Integer("count", data, 0);
}

std::string GachaPickItem::ToString() const {
    return Debug::Format("RewardType:{0} RewardData:{1} RewardCount:{2}", RewardType, RewardData, RewardCount);
}

GachaPickResult::GachaPickResult(const Value& data)
    : SoftCurrentToPay(Dot::Integer("softToPay", data, 0)), XpToGive(Dot::Integer("xpToGive", data, 0)) {
    // Unlike boxes, items aren't checked: each entry of the list gives one, so the size of Items
    // equals the number of entries sent.
    for (const Value& item : Dot::Array("items", data)) Items.emplace_back(Dot::Object("", item));
}

std::string GachaPickResult::ToString() const {
    return Debug::Format("SoftCurrentToPay:{0} XpToGive:{1} Items #:{2}", SoftCurrentToPay, XpToGive, Items.size());
}

}  // namespace QZ::Lumox
