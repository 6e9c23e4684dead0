/*
 * Adds up the CPU time from one draw phase to the next, including the building of draw calls,
 * until TakePictures fetches the sums and clears them.
 */
#include "Pictures.h"
#include "core/Names.h"
#include "engine/frame/Frame.h"
#include "engine/ui/widgets/DrawCall.h"

#include <algorithm>
#include <ctime>
#include <utility>

namespace game {

static Pictures pictures;
// Stays 0 until TakePictures is first called, so a caller must call it once and drop the result;
// otherwise the first picture includes all earlier time of the thread.
static double lastPicture = 0;

static double GetCpuTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

static const FramePart printing(Phase::Draw, "Pictures", [] {
    GetDrawCalls();
    const double now = GetCpuTime();
    ++pictures.count;
    pictures.total += now - lastPicture;
    pictures.slowest = std::max(pictures.slowest, now - lastPicture);
    lastPicture = now;
});

Pictures TakePictures() {
    lastPicture = GetCpuTime();
    return std::exchange(pictures, {});
}

}  // namespace game
