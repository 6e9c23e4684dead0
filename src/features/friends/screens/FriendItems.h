#pragma once

#include "features/friends/data/FriendData.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class Button;
class TextWidget;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// The portrait, name, level and rating of a player, which all rows have in common.
class FriendSummary : public Component {
    DESCRIBE(FriendSummary, Component)
public:
    Ref<DynamicUISprite> HeadSprite;
    Ref<TextWidget> NameLabel;
    Ref<TextWidget> LevelLabel;
    Ref<TextWidget> FightLabel;
    Ref<TextWidget> OfflineTimeLabel;

    void Show(const BaseFriendData& player);
};

/// A row of the friends screen: a friend, a recent contact or a blacklisted player.
class FriendItem : public DynamicCellController<FriendPtr> {
    DESCRIBE(FriendItem, DynamicCellController<FriendPtr>)
public:
    Ref<FriendSummary> Summary;
    Ref<SceneObject> SelectedFrame;
    /// The background, which is only shown in every other row.
    Ref<SceneObject> Bg;
    Ref<SceneObject> MsgRedpoint;
    Ref<SceneObject> FriendChatBtn;
    Ref<SceneObject> AddFriendBtn;
    Ref<SceneObject> VisitBtn;
    Ref<SceneObject> RemoveBlackListBtn;
    /// Receives a gift if there is one, otherwise sends one.
    Ref<Button> VigorBtn;
    Ref<SceneObject> VigorRedpoint;

    FriendPtr Data;

    void Fill(const FriendPtr& row) override;
    void Clean() override {}

    void OnRowClick();
    void OnChatBtnClick();
    void OnAddBtnClick();
    void OnVisitBtnClick();
    void OnRemoveBlacklistBtnClick();
    void OnVigorBtnClick();
    void OnHeadBtnClick();
};

class FriendItemDynamicScroll : public DynamicGridScroll<FriendItem> {
    DESCRIBE(FriendItemDynamicScroll, DynamicGridScroll<FriendItem>)
};

/// A recommended player, or a search result.
class FriendRecommendItem : public DynamicCellController<std::shared_ptr<RecommendFriendData>> {
    DESCRIBE(FriendRecommendItem, DynamicCellController<std::shared_ptr<RecommendFriendData>>)
public:
    Ref<FriendSummary> Summary;

    void Fill(const Item& row) override;
    void Clean() override {}
    void OnHeadBtnClick();
    void OnAddBtnClick();

private:
    Item mData;
};

class FriendRecommendDynamicScroll : public DynamicGridScroll<FriendRecommendItem> {
    DESCRIBE(FriendRecommendDynamicScroll, DynamicGridScroll<FriendRecommendItem>)
};

/// An unanswered friend application.
class FriendApplyItem : public DynamicCellController<std::shared_ptr<ApplyFriendData>> {
    DESCRIBE(FriendApplyItem, DynamicCellController<std::shared_ptr<ApplyFriendData>>)
public:
    Ref<FriendSummary> Summary;
    Ref<TextWidget> VerifyLabel;

    void Fill(const Item& row) override;
    void Clean() override {}
    void OnHeadBtnClick();
    void OnAgreeBtnClick();
    void OnRejectBtnClick();

private:
    Item mData;
};

class FriendApplyItemDynamicScroll : public DynamicGridScroll<FriendApplyItem> {
    DESCRIBE(FriendApplyItemDynamicScroll, DynamicGridScroll<FriendApplyItem>)
};

}  // namespace game
