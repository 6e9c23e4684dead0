/*
 * Runs the practice server from the command line. It reads the options, starts the server with its
 * sessions and accounts, and then prints incoming requests and runs follow-ups in an endless loop.
 * A second thread meanwhile pushes the messages typed in the terminal. Wrong options end the
 * program with 2, and an exception from the server with 1.
 */
#include "core/BuildConfig.h"
#include "core/json/JSON.h"
#include "engine/base/text/Numbers.h"
#include "practice/Accounts.h"
#include "practice/Server.h"
#include "practice/realtime/Sessions.h"
#include "service/Secrets.h"

#include <iostream>
#include <sstream>
#include <thread>

/// Pushes messages that are typed in the terminal, such as: LoginManager logout "See you tomorrow"
static void PushTypedMessages(practice::Server& server) {
    for (std::string line; std::getline(std::cin, line);) {
        std::istringstream words(line);
        std::string component, message, payload;
        // Skipping the blanks here lets the rest of the line, with its inner spaces, become the
        // JSON payload.
        words >> component >> message >> std::ws;
        std::getline(words, payload);
        // An exception that left this thread would end the whole program, so a mistyped line is
        // only reported.
        try {
            server.Push(component, message, QZ::JSON::Parse(payload));
        } catch (const std::exception& error) {
            std::cerr << error.what() << "\n";
        }
    }
}

/// Shows the requests of the clients until the program is stopped.
int main(int argc, char** argv) {
    practice::Server::Options options{.port = 8086, .key = QZ::RequireBuildConfig("apiKey")};
    for (int i = 1; i < argc; ++i) {
        const std::string_view option = argv[i];
        const std::string value = i + 1 < argc ? argv[++i] : "";
        // A port that isn't a number and an unknown option both set -1, so the single range check
        // below handles them all.
        if (option == "--port") options.port = engine::ParseInt32(value).value_or(-1);
        else if (option == "--key") options.key = value;
        else if (option == "--answers") options.answers = value;
        else options.port = -1;
    }
    if (options.port < 0 || options.port > 65535) {
        std::cerr << "Usage: " << argv[0] << " [--port N] [--key TEXT] [--answers FOLDER]\n";
        return 2;
    }
    try {
        practice::Server server(options);
        // This object isn't used again by name, but it has to live as long as the loop runs. Being
        // declared after the server, it is also destroyed before it.
        const practice::Sessions sessions(server);
        practice::ServeAccounts(server, [](const std::string& phone, const std::string& code) {
            std::cout << "SMS to " + phone + ": " + code << std::endl;
        });
        // Clients from before a restart must log in again.
        server.EndSessions();
        std::cout << "The practice server listens on " << server.GetAddress() << std::endl;
        // The thread is detached because it can wait in getline for input that never comes.
        std::thread(PushTypedMessages, std::ref(server)).detach();
        while (true) {
            for (const auto& request : server.TakeRequests()) {
                // A request whose data can't be written as JSON is still shown, with empty data.
                const auto data = QZ::JSON::Stringify(request.data).value_or("");
                std::cout << request.method << " " << request.path << " " << QZ::Lumox::MaskJson(data) << std::endl;
            }
            server.RunFollowUps(false);
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
