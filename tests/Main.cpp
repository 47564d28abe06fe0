// The start of every test program: GoogleTest's own, with logged errors counted as failures.
#include "base/LoggedErrors.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>
#include <optional>

static std::optional<LoggedErrors> loggedErrors;

// The optional is empty until the first test starts, so call this only from within a test.
void ExpectError(std::string_view part) { loggedErrors->Allow(part); }

class FailOnLoggedErrors : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { loggedErrors.emplace(); }
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& error : loggedErrors->Take()) ADD_FAILURE() << "Logged an error: " << error;
    }
};

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    // The list takes ownership of the listener. End events go through the listeners in reverse, so
    // this last one adds its failures before the printer reports the test.
    testing::UnitTest::GetInstance()->listeners().Append(new FailOnLoggedErrors);
    return RUN_ALL_TESTS();
}
