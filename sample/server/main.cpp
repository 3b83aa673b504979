/*
 * Runs both servers until a key line or the end of the input arrives. The game server comes first
 * because the web server needs its port, and they end in reverse order.
 */
#include <cstdio>

#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "server/GameServer.h"
#include "server/WebServer.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::fputs("servers FOLDER MESSAGES\n  serves the folder and the game until Enter is pressed\n", stderr);
        return 2;
    }
    try {
        const sample::GameServer game(engine::File::ReadText(arguments[2]));
        const sample::WebServer web(arguments[1], game.Port());
        std::printf("web server: http://127.0.0.1:%d\ngame server: 127.0.0.1:%d\n", web.Port(), game.Port());
        // Into a pipe the lines would otherwise stay in the buffer while getchar waits.
        std::fflush(stdout);
        std::getchar();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The servers can't run: %s\n", error.what());
        return 1;
    }
}
