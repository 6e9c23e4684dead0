#pragma once

#include "core/Names.h"
#include "features/campaigns/chapters/UIFirstList.h"
#include "playerdata/widgets/DataLookup.h"
#include "service/Response.h"

#include <string>

namespace engine {
class Button;
class Label;
class Widget;
}  // namespace engine

namespace game {

class UIServerRequest;

/// The column of one chapter. Its object must also have a UIChapterItemDataLookup.
class UIChapterListItem : public UIFirstListItem {
    DESCRIBE(UIChapterListItem, UIFirstListItem)
public:
    Ref<Label> m_IndexName;
    /// Optional.
    Ref<Widget> m_OutLight;

    /// "Chapter N" in Chinese numerals, with one character per line. Numbers from 100 are written in digits.
    static std::string GetChinaIndex(int position);

    void DoClickItem() override;
    void UpdateDataToUI() override;
    void Light() override;
    void UnLight() override;
};

/// Shows the stars that the player has earned in a chapter, and the reward for earning all of them.
class UIChapterItemDataLookup : public DataLookup {
    DESCRIBE(UIChapterItemDataLookup, DataLookup)
public:
    /// Covers the chapter while it is locked.
    Ref<SceneObject> m_zheZhao;
    Ref<SceneObject> m_Stats;
    Ref<SceneObject> m_Reward;
    Ref<SceneObject> m_RewardEffect;
    Ref<SceneObject> m_RewardFx;
    Ref<Button> m_RewardBtn;
    Ref<Label> m_RewardBtnLabel;
    Ref<Label> m_StarsLabel;
    Ref<UIServerRequest> m_RewardRequest;
    // Text ids of the button
    std::string m_RewardNotGetStr;
    std::string m_RewardGetedStr;

    std::string ChaptersName;

    void OnGetRewardClick();
    /// Shows the contents of the reward.
    void OnRewardClick();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnCreated() override;

private:
    void OnGetReward(QZ::Lumox::Response& response);
};

}  // namespace game
