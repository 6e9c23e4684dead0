#pragma once

#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using MemberPtr = std::shared_ptr<AllianceMember>;

/// A member in the hall's list. A tap opens a popup with the possible actions.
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
    /// Online members come first, then those who were online most recently; members with equal times are sorted by
    /// role, rating and level.
    void SetMemberList(SharedRows<AllianceMember> members);

protected:
    /// Keeps the scroll position when the number of members changes.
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
    /// Sorted by total points, then by today's points, then by the time of the last donation.
    void SetMemberList(SharedRows<AllianceMember> members);
};

}  // namespace game
