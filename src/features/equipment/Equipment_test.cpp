#include "features/equipment/Blacksmith.h"
#include "features/equipment/gems/GemCombination.h"
#include "features/common/tooltips/UITooltipManager.h"
#include "ui/testing/Tour.h"

namespace game {

TOUR(NewBB_Strech) { Open("NewBB_Strech"); }
TOUR(NewBB_Strech, Upgrade) { Open("NewBB_Strech", "NewCraft_Stretch"); }
TOUR(NewBB_Strech, Gems) { Open("NewBB_Strech", "NewSocket_Stretch"); }
TOUR(NewBB_Strech, Refine) { Open("NewBB_Strech", "NewRefine_Stretch"); }
TOUR(NewBB_Strech, Forge) { Open("NewBB_Strech", "NewForge_Stretch"); }
TOUR(NewCombine) { Blacksmith::Store(GemCombination::kTarget, "inventory.71"), Open("NewCombine"); }
TOUR(GemConvertView) { Open("GemConvertView"); }
TOUR(LuckstoneEnchantView) { Blacksmith::Store(Blacksmith::kSelectedPosition, "buddyinventory.pos0"), Open("LuckstoneEnchantView"); }
TOUR(GemTooltip) { UITooltipManager::Instance()->DisplayTooltip("inventory.32"); }
TOUR(WingUI) { Open("WingUI"); }

}  // namespace game
