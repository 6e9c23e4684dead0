#pragma once

#include "playerdata/typed/INodeData.h"

#include <cstdint>

namespace game {

/// This month's sign-ins. Keys that are missing from an update are set to 0.
struct SignInData : INodeData {
    /// Includes make-up sign-ins.
    int32_t Num = 0;
    int32_t HaveResigninNum = 0;
    bool IsSigned = false;
    /// True while a sign-in waits for its reply. The next one would be counted from numbers that may be taken back.
    bool IsClaiming = false;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

/// The flags of today's claimed gifts. Keys that are missing from an update keep their values.
struct EverydayAwardInfo : INodeData {
    bool IsMonthlyVip = false;
    int32_t ResidueMonthCardDay = 0;
    bool IsHaveReceiveMonthCardGift = false;

    bool IsAllianceMonthlyVip = false;
    int32_t ResidueAllianceMonthCardDay = 0;
    bool IsHaveReceiveAllianceMonthCardGift = false;

    bool IsHaveShare = false;
    bool IsHaveReceiveShareGift = false;
    bool IsHaveReceiveLoginGift = false;
    bool IsHaveReceiveVIPGift = false;
    bool IsHaveReceiveVogirGift1 = false;
    bool IsHaveReceiveVogirGift2 = false;
    bool IsHaveReceiveFirstChargeGift = false;

    /// The flag of the vigor gift that is available at this local time; null outside of both time windows.
    bool* CurrentVigorFlag();

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

}  // namespace game
