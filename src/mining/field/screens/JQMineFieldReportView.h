#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "mining/field/screens/NodeDrawLineHelper.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// The mine's daily report: the coins of one day by source, and a chart of that day and the days before.
class JQMineFieldReportView : public MinePanel {
    DESCRIBE(JQMineFieldReportView, MinePanel)
public:
    Ref<Label> mineOutputLabel;
    Ref<Label> stealOutputLabel;
    Ref<Label> saleOutputLabel;
    Ref<Label> spreadOutputLabel;
    Ref<Label> allOutputLabel;
    Ref<Label> diffOutputLabel;
    Ref<TextureWidget> tablemapTexture;
    Ref<NodeDrawLineHelper> lineHelper;
    /// A label for each point of the chart; at least two.
    std::vector<Ref<Label>> DateAxis;
    Ref<Label> DateLabel;

    /// Describes the difference between a day's total and that of the day before.
    static std::string DescribeChange(double total, double totalBefore);

    /// Fetches the missing days of the last week, and then opens with today.
    void Show();
    void PrevDay();
    void NextDay();

private:
    void RequestUpdate();
    void UpdateByDate(bool update);
    void DrawChart();

    /// The day that is shown, counted from 1 January 2000.
    int32_t page = 0;
};

}  // namespace game
