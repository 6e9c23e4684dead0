/*
 * Shows one day of the mine's output and a chart that ends with that day. The figures are read
 * from cached daily records under "minestat.daily", keyed by day number. Opening or changing the
 * page first requests records that are missing, and the answer then redraws everything for the day
 * in page, which the paging methods change before they ask for an update.
 */
#include "mining/field/screens/JQMineFieldReportView.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "mining/MineUtil.h"
#include "mining/field/JQMineFieldDataManager.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace Time = QZ::Time;

DESCRIBE_MEMBERS(JQMineFieldReportView, mineOutputLabel, stealOutputLabel, saleOutputLabel, spreadOutputLabel,
                 allOutputLabel, diffOutputLabel, tablemapTexture, lineHelper, DateAxis, DateLabel, PrevDay, NextDay)

namespace {

/// The number of previous days that are fetched with the shown day.
constexpr int32_t kDaysBefore = 7;

// Reads one field of a day's record: day 9000 and "mineOutput" give the path
// "minestat.daily.9000.mineOutput".
template <class T = double>
T ReadDay(int32_t day, const char* field) {
    return MineUtil::Read<T>(Format("minestat.daily.{0}.{1}", day, field));
}

double GetTotal(int32_t day) {
    return ReadDay(day, "todayTotalDiamond");
}

bool IsCached(int32_t day) {
    return ReadDay<bool>(day, "cached");
}

}  // namespace

// A total of 12 after 10 gives a change of 2 with a green (+20.00%); 8 after 10 gives -2 with a
// red (-20.00%), where the minus sign comes from the number itself. A zero on either side returns
// early, which also avoids a division by zero.
std::string JQMineFieldReportView::DescribeChange(double total, double totalBefore) {
    if (total == 0 || totalBefore == 0) return "0([00ff00]0%[-])";
    // FormatAmount cuts digits, and would show a difference of 0.2 that is stored as 0.19999… as 0.1999.
    const double change = std::round((total - totalBefore) * 1e6) / 1e6;
    const double percent = (total - totalBefore) / totalBefore * 100;
    return Format("{0}{1}{2}%)[-]", FormatAmount(change, 4), percent > 0 ? "[00ff00](+" : "[ff0000](",
                  FormatFixed(percent, 2));
}

void JQMineFieldReportView::Show() {
    page = Time::GetDaysFromY2K();
    // Walks back from today to the nearest cached day, by at most kDaysBefore. If today is 9000
    // and 8997 is the nearest one cached, the request covers 8998 to 9000. Today is included even
    // if it is cached.
    int32_t first = page;
    while (first > page - kDaysBefore && !IsCached(first - 1)) --first;
    // Unlike the redraw after paging, this ignores the answer's flag, so the panel opens in either
    // case.
    const auto open = [this](bool) {
        Open();
        UpdateByDate(true);
    };
    JQMineFieldDataManager::Instance().GetDailyStatData(first, page, {this, open});
}

void JQMineFieldReportView::PrevDay() {
    --page;
    RequestUpdate();
}

void JQMineFieldReportView::NextDay() {
    // Today is the last page, as later days have no figures yet.
    if (page >= Time::GetDaysFromY2K()) return;
    ++page;
    RequestUpdate();
}

void JQMineFieldReportView::RequestUpdate() {
    auto& mine = JQMineFieldDataManager::Instance();
    const QZ::Action<bool> redraw(this, &JQMineFieldReportView::UpdateByDate);
    // Today's figures change, so they are always fetched again.
    if (page == Time::GetDaysFromY2K()) return mine.GetDailyStatData(page, page, redraw);
    const int32_t first = page - kDaysBefore;
    // Looks for the newest missing day and fetches everything from first up to it in one request.
    // If page is 9000 and only 8996 is missing, that is 8993 to 8996; cached days inside the range
    // are fetched again.
    for (int32_t last = page; last >= first; --last) {
        if (!IsCached(last)) return mine.GetDailyStatData(first, last, redraw);
    }
    redraw(true);
}

void JQMineFieldReportView::UpdateByDate(bool update) {
    // Without new data, the labels and the chart stay as they were.
    if (!update) return;
    DateLabel->SetText(Time::GetTimeByDY2K(page).Format("yyyy-MM-dd"));
    mineOutputLabel->SetText(FormatAmount(ReadDay(page, "mineOutput"), 4));
    stealOutputLabel->SetText(FormatAmount(ReadDay(page, "stealFromFriend"), 4));
    saleOutputLabel->SetText(FormatAmount(ReadDay(page, "sellMinerInTalentMarket"), 4));
    spreadOutputLabel->SetText(FormatAmount(ReadDay(page, "spreadPlayers"), 4));
    allOutputLabel->SetText(FormatAmount(GetTotal(page), 4));
    diffOutputLabel->SetText(DescribeChange(GetTotal(page), GetTotal(page - 1)));
    DrawChart();
}

void JQMineFieldReportView::DrawChart() {
    constexpr float kChartSize = 512;
    // Also the divisor for the x positions, so a single label would divide by zero. Eight labels
    // match the shown day and the kDaysBefore days that are fetched with it.
    const auto last = static_cast<int32_t>(DateAxis.size()) - 1;
    std::vector<Vec2> points;
    float highest = 0;
    for (int32_t i = 0; i <= last; ++i) {
        const int32_t day = page - last + i;
        DateAxis[i]->SetText(Time::GetTimeByDY2K(day).Format("MM-dd"));
        points.emplace_back(float(i) * kChartSize / float(last), static_cast<float>(GetTotal(day)));
        highest = std::max(highest, points.back().y);
    }
    // Scales the highest total to the top edge: 5 and 10 become 256 and 512. If no total is above
    // zero, the line lies on the bottom edge.
    for (Vec2& point : points) point.y = highest > 0 ? point.y * kChartSize / highest : 0;
    lineHelper->Set(kChartSize, kChartSize, 4, points, {tablemapTexture.Get(), &TextureWidget::SetTexture});
}

}  // namespace game
