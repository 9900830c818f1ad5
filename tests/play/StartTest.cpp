#include "GameRun.h"

TEST_F(GameRun, AGameServerThatIsDownIsToldAndWaitedFor) {
    StopGameServer();
    Play("wait scene scLogo\nrun 6\nprint\nrun 2\nprint\nrun 2\nprint\nrun 4\nprint");
}
TEST_F(GameRun, Config) {
    content.Replace("config.json", "{ \"issue\": ");
    Play("wait text \"Download failed\"\nprint\nrun 5\nsee text \"Download failed\"");
    content.Replace("config.json", "");
}
