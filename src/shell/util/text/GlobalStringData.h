#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"

#include <map>
#include <string>
#include <vector>

namespace game {

/// General texts of the dungeons, as a data asset.
class GlobalStringData : public DataAsset {
    DESCRIBE(GlobalStringData, DataAsset)
public:
    static const GlobalStringData& Instance();

    std::vector<std::string> loadingTips;
    /// Indexed by act.
    std::vector<std::string> actNames;
    /// What a character says when its bag is full: a text or its id.
    std::string inventoryFullText;
    /// Pairs of a key and a text or text id: "UI_Modal_SpiritsFull_AcceptButton||Go on". If a key is repeated, the
    /// first pair is used.
    std::vector<std::string> generalStringPairs;

    const std::map<std::string, std::string>& GeneralStringTable() const { return _generalStringTable; }
    /// The text of a key in the player's language, or "".
    std::string GetString(const std::string& key) const;
    /// A random loading tip; "" if there are none.
    std::string GetRandomLoadingTip() const;

protected:
    void OnLoaded(AssetFile& file) override;

private:
    std::map<std::string, std::string> _generalStringTable;
};

}  // namespace game
