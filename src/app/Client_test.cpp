/*
 * Runs the built client and the practice server as real processes, and judges them by their
 * output, files and exit codes. A Process talks to its program through one socket, and WaitFor
 * only moves forward through the collected output, so waits must follow the order in which the
 * program writes. ClientTest starts a server on a free port and hands the address that it
 * announces to the clients. Besides normal starts, the tests cover signals, kills, an installed
 * copy, a restarted server and wrong options.
 */
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"

#include <chrono>
#include <csignal>
#include <filesystem>
#include <gmock/gmock.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using testing::AnyOf;
using testing::HasSubstr;
using testing::Not;

namespace {

using Arguments = std::vector<std::string>;

std::filesystem::path GetProgramFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

/// A program from the same build folder as the test. The destructor kills it if it is still running.
class Process {
public:
    Process(const std::string& program, Arguments arguments) {
        // An absolute program path replaces the folder when joined with "/", so "/bin/sh" and
        // installed programs work here as well.
        arguments.insert(arguments.begin(), GetProgramFolder() / program);
        std::vector<char*> command;
        // The pointers refer to the strings in arguments, which must not change before execv; the
        // list has to end with a null pointer.
        for (std::string& argument : arguments) command.push_back(argument.data());
        command.push_back(nullptr);
        int ends[2];
        // One socket pair serves input and output. The flag closes the original ends at execv,
        // while the copies made by dup2 stay open as the program's streams.
        if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("no terminal");
        id = fork();
        if (id == 0) {
            for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO}) dup2(ends[1], stream);
            execv(command[0], command.data());
            // Reached only if execv fails. Unlike exit, this doesn't run the test's exit handlers
            // in the child.
            _exit(127);
        }
        // While the parent held this end, read would never report the end of the output.
        close(ends[1]);
        terminal = ends[0];
    }
    ~Process() {
        // The id is 0 once GetExitCode has collected the process, and -1 if fork failed; kill
        // would send the signal to many processes for either.
        if (id > 0) {
            kill(id, SIGKILL);
            waitpid(id, nullptr, 0);
        }
        close(terminal);
    }
    // A copy would kill the process and close the socket a second time.
    Process(const Process&) = delete;

    /// Waits until the program has written the text, and returns the rest of that line. The next call continues there.
    std::string WaitFor(const std::string& wanted) {
        while (true) {
            const size_t found = text.find(wanted, place);
            // If the line isn't complete yet, end stays npos and more is read, so the returned
            // rest is never cut short.
            const size_t end = found == text.npos ? found : text.find('\n', found);
            if (end != text.npos) {
                // The search goes on from the line break, so a second text on the same line is not
                // found by the next call.
                place = end;
                return text.substr(found + wanted.size(), end - found - wanted.size());
            }
            if (!Read()) throw std::runtime_error("the program never wrote \"" + wanted + "\":\n" + text);
        }
    }
    void Type(const std::string& line) const { ASSERT_EQ(write(terminal, line.data(), line.size()), line.size()); }
    void Send(int signal) const { kill(id, signal); }
    /// Waits until the program ends. Returns its exit code, or the negative number of the signal that has killed it.
    int GetExitCode() {
        // Reads the output to its end first, since a program could block on a full socket and
        // never exit.
        while (Read()) {
        }
        int status = 0;
        // Clearing the id keeps the destructor from killing a process that has since been given
        // the same number.
        waitpid(std::exchange(id, 0), &status, 0);
        // Exit code 2 gives 2, and death by SIGKILL gives -9.
        return WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    }
    const std::string& GetText() const { return text; }

private:
    /// Returns false if the program has ended, or hasn't written anything for a minute.
    bool Read() {
        pollfd wait{.fd = terminal, .events = POLLIN};
        // The limit is in milliseconds. A closed socket also counts as ready, and read then
        // returns 0.
        if (poll(&wait, 1, 60'000) <= 0) return false;
        char buffer[4096];
        const ssize_t count = read(terminal, buffer, sizeof buffer);
        if (count > 0) text.append(buffer, count);
        return count > 0;
    }

    pid_t id = 0;
    int terminal = -1;
    std::string text;
    size_t place = 0;
};

class ClientTest : public testing::Test {
protected:
    Arguments AgainstServer(Arguments options) {
        options.insert(options.end(), {"--headless", "--server", address});
        return options;
    }

    // Must stay above the address, whose initialiser waits for this server's output.
    Process server{"practice_server", {"--port", "0"}};
    const std::string address = server.WaitFor("listens on ");
};

TEST_F(ClientTest, ReachesTheGameAtEveryStart) {
    const std::string screenshot = testing::TempDir() + "client_test" + std::to_string(getpid()) + ".png";
    for (const char* start : {"first", "second"}) {
        // Otherwise the second start could pass with the picture of the first.
        std::filesystem::remove(screenshot);
        Process client("client", AgainstServer({"--screenshot", screenshot}));
        for (const char* state : {"Download", "Start", "Login", "LoadGame"})
            client.WaitFor(std::string("State: ") + state);
        EXPECT_EQ(client.GetExitCode(), 0) << start << " start:\n" << client.GetText();
        // Compares the first four bytes of the PNG signature; a missing file counts as empty and
        // fails.
        EXPECT_TRUE(engine::ReadFile(screenshot).value_or("").starts_with("\x89PNG"));
    }
    std::filesystem::remove(screenshot);
}

TEST_F(ClientTest, EndsCleanlyWhenItIsInterrupted) {
    // So many frames that the client can't finish before the signal.
    Process client("client", AgainstServer({"--frames", "1000000"}));
    client.WaitFor("The game runs");
    client.Send(SIGINT);
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();
    // The environment of the test must set XDG_DATA_HOME.
    const auto settings = std::filesystem::path(std::getenv("XDG_DATA_HOME")) / "client/settings.json";
    EXPECT_THAT(engine::ReadFile(settings).value_or(""), HasSubstr("AudioEnabled"));
}

/// A separate fixture, so that this slow test runs in parallel with the others.
class KilledClientTest : public ClientTest {};

TEST_F(KilledClientTest, StartsClean) {
    // The destructor kills the client at the end of each pass, so it dies at seven different
    // moments of its start. The last client must cope with whatever files these have left.
    for (const int milliseconds : {100, 400, 700, 1000, 1300, 1700, 2200}) {
        const Process client("client", AgainstServer({}));
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    }
    Process client("client", AgainstServer({"--log"}));
    client.WaitFor("The game runs");
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();
}

/// A separate fixture, so that this slow test runs in parallel with the others.
class InstalledClientTest : public ClientTest {};

TEST_F(InstalledClientTest, StartsFromAnyFolder) {
    const std::filesystem::path temporary = testing::TempDir();
    const std::string install = "cmake --install '" + GetProgramFolder().string() + "' --strip --prefix '";
    Process installation("/bin/sh", {"-c", install + (temporary / "installed").string() + "'"});
    ASSERT_EQ(installation.GetExitCode(), 0) << installation.GetText();

    // The new name has a space and differs from the installation's prefix, so a fixed path to the
    // old folder would fail.
    const std::filesystem::path moved = temporary / "moved here";
    std::filesystem::rename(temporary / "installed", moved);
    EXPECT_TRUE(std::filesystem::exists(moved / "share/applications/client.desktop"));
    Process client(moved / "bin/client", AgainstServer({"--screenshot", temporary / "picture.png"}));
    client.WaitFor("The game runs");
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();
}

/// The server is killed while the client is in a given state, and restarted without any data except its files.
class RestartedServerTest : public testing::TestWithParam<const char*> {
protected:
    RestartedServerTest() {
        // A private copy, because ChangePlayer rewrites the answers.
        std::filesystem::copy(GetProgramFolder() / "answers", answers, std::filesystem::copy_options::recursive);
    }
    ~RestartedServerTest() { std::filesystem::remove_all(answers); }

    /// Changes who logs in from now on. The server remembers what the player with the former uid had.
    void ChangePlayer(const std::string& name, const std::string& gold) const {
        const std::string file = answers + "/auth/accountData.json";
        std::string answer = engine::ReadFile(file).value();
        // The text must match the file exactly, or nothing is replaced. The new uid makes the
        // server see a different player, not a renamed one.
        answer = engine::Replace(answer, R"("uid": 1, "name": "Mira")", R"("uid": 2, "name": ")" + name + '"');
        engine::WriteFile(file, engine::Replace(answer, "12500", gold));
    }

    const std::string answers = testing::TempDir() + "answers" + std::to_string(getpid());
};

INSTANTIATE_TEST_SUITE_P(All, RestartedServerTest, testing::Values("Download", "Start", "Login", "LoadGame"));

TEST_P(RestartedServerTest, LetsThePlayerGoOnAndAnotherOneFollow) {
    // Optional, so that reset can kill the server and emplace can start another in the same test.
    std::optional<Process> server(std::in_place, "practice_server", Arguments{"--port", "0", "--answers", answers});
    const std::string address = server->WaitFor("listens on ");
    Process client("client", {"--headless", "--frames", "1000000", "--server", address});
    client.WaitFor(std::string("State: ") + GetParam());
    server.reset();
    // Gives the client time to notice that the server is gone.
    std::this_thread::sleep_for(std::chrono::seconds(1));
    // An address that ends in ":4000" gives "4000". The client keeps its address, so the new
    // server needs the same port.
    const std::string port = address.substr(address.rfind(':') + 1);
    server.emplace("practice_server", Arguments{"--port", port, "--answers", answers});
    // The HUD is shown behind the loading screen, even if the level then fails to load.
    while (client.WaitFor("Mira  Lv.30 | Mine Lv.5 | 12500").find("Loading") != std::string::npos) {
    }

    // Comes before the logout, since the client logs in again right after it.
    ChangePlayer("Tarn", "70");
    server->Type("LoginManager logout \"See you tomorrow\"\n");
    client.WaitFor("See you tomorrow");
    client.WaitFor("State: Login");
    // Marks where the second session's output begins, so the former player's name and gold may
    // appear before it but not after.
    const size_t begin = client.GetText().size();
    EXPECT_THAT(client.WaitFor("Tarn  Lv.30"), HasSubstr("70"));
    EXPECT_THAT(client.GetText().substr(begin), Not(AnyOf(HasSubstr("Mira"), HasSubstr("12500"))));
}

TEST_F(ClientTest, RefusesAServerAddressOfUnknownScheme) {
    Process client("client", {"--headless", "--frames", "100", "--server", "nonsense"});
    client.WaitFor("--server needs an address");
    // A wrong option ends with 2, unlike the unknown view below, which ends with 1.
    EXPECT_EQ(client.GetExitCode(), 2);
}

TEST_F(ClientTest, OpensAViewInTheRunningGame) {
    Process client("client", AgainstServer({"--view", "PlainLoadingScreen"}));
    client.WaitFor("The game runs");
    EXPECT_EQ(client.GetExitCode(), 0) << client.GetText();

    // The last letter is wrong on purpose.
    Process mistyped("client", AgainstServer({"--view", "PlainLoadingScreem"}));
    mistyped.WaitFor("There is no view PlainLoadingScreem");
    EXPECT_EQ(mistyped.GetExitCode(), 1);
}

}  // namespace
