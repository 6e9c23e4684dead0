#pragma once

#include "features/partners/handbook/HandbookData.h"
#include "features/partners/handbook/PartnerHandbookApi.h"
#include "service/Manager.h"

namespace game {

/// The handbooks: collections in which the player places partners for a bonus. Screens listen to the data ids below.
class ZVPartnerHandbookManager : public QZ::Lumox::SubSystem {
    MANAGER(ZVPartnerHandbookManager, QZ::Lumox::SubSystem)
public:
    static constexpr char ListDataId[] = "mannualInfo.mannualInfo";
    static constexpr char UnLockFlagId[] = "mannualInfo.unlock";
    static constexpr char BreakThroughId[] = "mannualInfo.breakThrough";

    std::shared_ptr<HandbookList> TheHandbookList;
    std::shared_ptr<game::UnLockFlag> UnLockFlag;
    std::shared_ptr<game::BreakThroughFlag> BreakThroughFlag;

    void GetHandbookList();
    // These three change the list at once, and undo the change if the server refuses.
    void TakeTheField(const std::string& heroId, int32_t type, int32_t position);
    void QuitTheField(const std::string& heroId, int32_t type, int32_t position);
    void TransferField(const std::string& heroId, int32_t fromType, int32_t toType, int32_t fromPosition,
                       int32_t toPosition);
    // The results of these two arrive in UnLockFlag and BreakThroughFlag.
    void UnLockCardPosition(int32_t type, int32_t position);
    void BreakThrough(int32_t type);

    void FetchDataHandler(const Value& data);
    void MergeDataHandler(const Value& data);

    void Initialize(const QZ::Lumox::Config& config) override;
    void Disconnect(bool) override { State = QZ::Lumox::SubSystemState::Disconnected; }

private:
    /// Stores the current list, and returns a reply handler that restores it if the request fails. Call it before
    /// changing the list.
    PartnerHandbookApi::DataHandler TakeBackIfRefused();
    /// A handler for requests whose reply has a flag that tells whether they have succeeded.
    PartnerHandbookApi::DataHandler FetchResult(const char* flagPath);

    PartnerHandbookApi Api;
};

}  // namespace game
