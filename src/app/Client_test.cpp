#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <chrono>
#include <csignal>
#include <filesystem>
#include <gmock/gmock.h>
#include <poll.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using testing::HasSubstr;

namespace {

/// A program of this build, beside the test. It is killed at the latest when this object goes.
class Process {
public:
    explicit Process(const std::string& program, std::vector<std::string> arguments) {
        const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        arguments.insert(arguments.begin(), folder / program);
        std::vector<char*> command;
        for (std::string& argument : arguments) command.push_back(argument.data());
        command.push_back(nullptr);
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        id = fork();
        if (id == 0) {
            dup2(ends[1], STDOUT_FILENO);
            dup2(ends[1], STDERR_FILENO);
            close(ends[0]);
            execv(command[0], command.data());
            _exit(127);
        }
        close(ends[1]);
        output = ends[0];
    }
    ~Process() {
        if (id > 0) kill(id, SIGKILL), waitpid(id, nullptr, 0);
        close(output);
    }
    Process(const Process&) = delete;

    /// Reads on until the program has written the text; gives what stands behind it in its line.
    std::string WaitFor(const std::string& wanted) {
        while (true) {
            const size_t found = text.find(wanted);
            const size_t end = found == text.npos ? found : text.find('\n', found);
            if (end != text.npos) return text.substr(found + wanted.size(), end - found - wanted.size());
            if (!Read()) throw std::runtime_error("the program never wrote \"" + wanted + "\":\n" + text);
        }
    }
    void Send(int signal) const { kill(id, signal); }
    /// Waits for its end and gives the exit code, or the negative number of the signal that has ended it.
    int GetExitCode() {
        while (Read()) {
        }
        int status = 0;
        waitpid(std::exchange(id, 0), &status, 0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    }
    const std::string& GetText() const { return text; }

private:
    /// False at its end, and when it has written nothing for a long time.
    bool Read() {
        pollfd wait{.fd = output, .events = POLLIN};
        if (poll(&wait, 1, 60'000) <= 0) return false;
        char buffer[4096];
        const ssize_t count = read(output, buffer, sizeof buffer);
        if (count > 0) text.append(buffer, count);
        return count > 0;
    }

    pid_t id = 0;
    int output = -1;
    std::string text;
};

class ClientTest : public testing::Test {
protected:
    std::vector<std::string> AgainstServer(std::vector<std::string> options) {
        options.insert(options.end(), {"--headless", "--server", address});
        return options;
    }

    Process server{"practice_server", {"--port", "0"}};
    const std::string address = server.WaitFor("listens on ");
};

TEST_F(ClientTest, ReachesTheGameAtEveryStart) {
    const std::string screenshot = testing::TempDir() + "client_test" + std::to_string(getpid()) + ".png";
    for (const char* start : {"first", "second"}) {
        std::filesystem::remove(screenshot);
        Process client("client", AgainstServer({"--screenshot", screenshot}));
        for (const char* state : {"Download", "Start", "Login", "LoadGame"})
            client.WaitFor(std::string("State: ") + state);
        EXPECT_EQ(client.GetExitCode(), 0) << start << " start:\n" << client.GetText();
        EXPECT_TRUE(engine::ReadFile(screenshot).value_or("").starts_with("\x89PNG"));
    }
    std::filesystem::remove(screenshot);
}

TEST_F(ClientTest, EndsCleanlyWhenItIsInterrupted) {
    Process client("client", AgainstServer({"--frames", "1000000"}));
    client.WaitFor("The game runs");
    client.Send(SIGINT);
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();
    const auto settings = std::filesystem::path(std::getenv("XDG_DATA_HOME")) / "client/settings.json";
    EXPECT_THAT(engine::ReadFile(settings).value_or(""), HasSubstr("AudioEnabled"));
}

/// Runs beside the others, since it takes a while.
class KilledClientTest : public ClientTest {};

TEST_F(KilledClientTest, StartsClean) {
    for (const int milliseconds : {100, 400, 700, 1000, 1300, 1700, 2200}) {
        const Process client("client", AgainstServer({}));
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    }
    Process client("client", AgainstServer({"--log"}));
    client.WaitFor("The game runs");
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();
}

TEST_F(ClientTest, OpensAViewInTheRunningGame) {
    Process client("client", AgainstServer({"--view", "PlainLoadingScreen"}));
    client.WaitFor("The game runs");
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();
}

}  // namespace
