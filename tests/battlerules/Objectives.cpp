// Zones, grab points and the escorted ship: who gets them, and how fast.
#include "battlerules/CapturePointLogic.h"
#include "battlerules/EscortPointLogic.h"
#include "battlerules/GrabPointLogic.h"

#include <gtest/gtest.h>

// Vessels 10, 11 are team 0, vessels 20, 21 team 1; nobody has announced 99.
class Objectives : public testing::Test {
protected:
    PlayerInfoContainer infos;
    CapturePointLogic zone;
    GrabPointLogic point;

    Objectives() {
        for (int id : {10, 11}) infos.AddPlayer(id, 0, 1);
        for (int id : {20, 21}) infos.AddPlayer(id, 1, 1);
        zone.SetPlayerInfoContainer(infos);
        zone.SetCaptureParameters({80, 250, 500, 5});
        point.SetPlayerInfoContainer(infos);
        point.SetGrabParameters(10, 15);
    }
    static void Run(auto& logic, float seconds) {
        for (int frame = 0; frame < std::lround(seconds * 100); ++frame) logic.Update(0.01f);
    }
};

TEST_F(Objectives, AZoneIsWornDownBeforeItIsTaken) {
    std::vector<int> captured;
    zone.OnCaptured.Subscribe([&](int id) { captured.push_back(id); });
    zone.AddPlayer(10);
    Run(zone, 1.24f);
    EXPECT_EQ(zone.OwnerTeam, NoTeam);
    Run(zone, 0.03f);
    EXPECT_EQ(zone.OwnerTeam, 0);
    EXPECT_EQ(captured, std::vector{10});

    zone.AddPlayer(20);
    Run(zone, 1);
    EXPECT_TRUE(zone.IsConflicting && zone.CaptureProgress == 1);
    zone.RemovePlayer(10);
    Run(zone, 0.16f);
    EXPECT_NEAR(zone.CaptureProgress, 0.6f, 0.01f);
    EXPECT_EQ(zone.OwnerTeam, 0);
    zone.RemovePlayer(20); // the owner's hold comes back
    zone.RemovePlayer(20); // who is not listed cannot leave
    Run(zone, 0.25f);
    EXPECT_NEAR(zone.CaptureProgress, 0.8f, 0.01f);
    zone.AddPlayer(20);
    Run(zone, 0.5f + 1.3f);
    EXPECT_EQ(zone.OwnerTeam, 1);
}

TEST_F(Objectives, PartialCaptures) {
    zone.AddPlayer(99); // counts for nobody, but is the first of the list
    zone.AddPlayer(10);
    zone.AddPlayer(11);
    Run(zone, 0.5f);
    EXPECT_NEAR(zone.CaptureProgress, 0.4f, 0.01f); // both count by half
    for (int id : {10, 11}) zone.RemovePlayer(id);
    Run(zone, 0.04f);
    EXPECT_NEAR(zone.CaptureProgress, 0.2f, 0.01f);
    zone.AddPlayer(20);
    EXPECT_EQ(zone.CaptureProgress, 0);
    zone.SetProgress(0, 0, 0.6f); // the plug-in's word
    EXPECT_EQ(zone.OwnerTeam, NoTeam);
    EXPECT_EQ(zone.CapturingTeam, 1);
}

// Two of both teams have left at once, the owner's first.
TEST_F(Objectives, AnEmptyZoneStaysItsOwners) {
    zone.AddPlayer(10);
    Run(zone, 1.3f);
    zone.SetPlayerIds({});
    zone.SetProgress(0, 1, 1);
    Run(zone, 1);
    EXPECT_EQ(zone.OwnerTeam, 0);
}

TEST_F(Objectives, AGrabPointFallsBackWhenLeft) {
    point.AddPlayer(10);
    Run(point, 5.5f);
    EXPECT_NEAR(point.GrabProgress, 0.5f, 0.01f); // clients stretch the time
    point.AddPlayer(20);
    Run(point, 3);
    EXPECT_TRUE(point.IsConflicting);
    EXPECT_NEAR(point.GrabProgress, 0.5f, 0.01f);
    point.RemovePlayer(10);
    EXPECT_EQ(point.GrabProgress, 0);
    Run(point, 5);
    point.RemovePlayer(20);
    EXPECT_EQ(point.GrabProgress, 0);
    point.AddPlayer(10);
    Run(point, 11.1f);
    EXPECT_EQ(point.OwnerTeam, 0);
    point.SetPlayerIds(std::vector{20, 99});
    Run(point, 20);
    EXPECT_EQ(point.OwnerTeam, 0); // once full it is grabbed
}

TEST(EscortPointLogic, MovesWithItsEscortAfterAWhile) {
    PlayerInfoContainerEscort teams;
    EscortPointLogic path;
    path.SetPlayerInfoContainer(teams);
    teams.AddPlayer(10, 0);
    teams.AddPlayer(20, 1);
    auto run = [&](int seconds) { // of a mission of 300
        for (int i = 0; i < seconds * 10; ++i) path.Update(0.1f * 100 / 300);
    };
    for (int id : {20, 99}) path.AddPlayer(id);
    run(60);
    EXPECT_EQ(path.TotalProgress, 0);
    path.RemovePlayer(10); // who is not listed cannot leave
    path.AddPlayer(10);
    run(6);
    EXPECT_LT(path.TotalProgress, 0.001f);
    run(30);
    EXPECT_NEAR(path.TotalProgress, 0.1f, 0.001f);
    path.RemovePlayer(10);
    run(30);
    EXPECT_NEAR(path.TotalProgress, 0.1f, 0.001f);
    path.SetPlayerIds(std::vector{10});
    run(400);
    EXPECT_EQ(path.TotalProgress, 1);
}
