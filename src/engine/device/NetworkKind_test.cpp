/*
 * Tests the answer without a network, in a child process that leaves the test's own connection
 * alone, and the answers that PretendNetwork() puts in its place.
 */
#include "engine/device/NetworkKind.h"

#include "engine/base/Global.h"

#include <gtest/gtest.h>
#include <sched.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

/// Asks in a process that has only the loopback interface.
static int AskWithoutNetwork() {
    const pid_t process = fork();
    // The exit code carries the answer to the parent, and 99 says that the system refused the
    // separate network. _exit() skips the cleanup that belongs to the parent.
    if (process == 0) _exit(unshare(CLONE_NEWUSER | CLONE_NEWNET) == 0 ? int(GetNetworkKind()) : 99);
    int status = 0;
    waitpid(process, &status, 0);
    return WEXITSTATUS(status);
}

TEST(NetworkKind, SeesThatThereIsNone) {
    const int answer = AskWithoutNetwork();
    if (answer == 99) GTEST_SKIP() << "this system gives no process a network of its own";
    EXPECT_EQ(answer, int(NetworkKind::None));
}

TEST(NetworkKind, CanBePretended) {
    const NetworkKind real = GetNetworkKind();
    for (NetworkKind other : {NetworkKind::None, NetworkKind::Carrier, NetworkKind::Local}) {
        PretendNetwork(other);
        EXPECT_EQ(GetNetworkKind(), other);
    }
    // This drops the pretended answer, so the system is asked again.
    ResetGlobals();
    EXPECT_EQ(GetNetworkKind(), real);
}
