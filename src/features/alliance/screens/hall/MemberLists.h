#pragma once

#include "engine/ui/Sprite.h"
#include "features/alliance/screens/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using MemberPtr = std::shared_ptr<AllianceMember>;

/// A member in the hall's list. A tap opens the popup of what can be done with that member.
class MemberDynamicCellController : public DynamicCellController<MemberPtr> {
    DESCRIBE(MemberDynamicCellController, DynamicCellController<MemberPtr>)
public:
    Ref<Label> nameLabel;
    Ref<Label> roleLabel;
    Ref<Label> levelLabel;
    Ref<Label> battleRatingLabel;
    Ref<Label> donateDegreeLabel;
    Ref<Label> offlineTimeLabel;
    Ref<Sprite> raceSprite;
    Ref<DynamicUISprite> portraitSprite;

    void Fill(const MemberPtr& member) override;
    void Clean() override;
    void OnCellClick();

private:
    MemberPtr mMember;
};

class MemberDynamicScroll : public DynamicGridScroll<MemberDynamicCellController> {
    DESCRIBE(MemberDynamicScroll, DynamicGridScroll<MemberDynamicCellController>)
public:
    /// Online members first, then the most recently seen; among equals by role, rating and level.
    void SetMemberList(SharedRows<AllianceMember> members);

protected:
    /// Keeps the scroll position when members come and go.
    void Reposition() override { LayOutCells(); }
};

/// A member in the donation ranking.
class MemberDonateDynamicCellController : public DynamicCellController<MemberPtr> {
    DESCRIBE(MemberDonateDynamicCellController, DynamicCellController<MemberPtr>)
public:
    Ref<Label> orderLabel;
    Ref<Label> nameLabel;
    Ref<Label> todayDonateDegreeLabel;
    Ref<Label> donateDegreeLabel;
    Ref<Sprite> rankIcon;
    Ref<DynamicUISprite> portraitSprite;

    void Fill(const MemberPtr& member) override;
    void Clean() override;
};

class MemberDonateDynamicScroll : public DynamicGridScroll<MemberDonateDynamicCellController> {
    DESCRIBE(MemberDonateDynamicScroll, DynamicGridScroll<MemberDonateDynamicCellController>)
public:
    /// By total points, then today's, then the latest donation.
    void SetMemberList(SharedRows<AllianceMember> members);
};

}  // namespace game
