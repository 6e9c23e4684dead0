#pragma once

#include "playerdata/typed/INodeData.h"

#include <cstdint>

namespace game {

/// This month's sign-ins. A key that an update lacks reads as 0.
struct SignInData : INodeData {
    /// Make-up sign-ins included.
    int32_t Num = 0;
    int32_t HaveResigninNum = 0;
    bool IsSigned = false;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

/// Which of today's gifts are claimed. A key that an update lacks keeps its value.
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

    /// The flag of the vigor gift that is on offer at this local hour; null outside of both windows.
    bool* CurrentVigorFlag();

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

}  // namespace game
