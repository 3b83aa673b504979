/*
 * Checks that text bound for the log keeps its shape while the values of token and password keys
 * turn into three asterisks. One table pairs inputs with expected outputs, from URL queries to
 * JSON nested inside JSON, and a single loop runs them all.
 */
#include <gtest/gtest.h>

#include "core/log/Secrets.h"

namespace core {
namespace {

TEST(Secrets, StayOutOfTheLog) {
    // The end of a key decides, in either letter case: login_token and accessToken are masked,
    // tokens is not. An escaped quote doesn't end a value, so a\"b is masked as a whole.
    const struct {
        const char *text, *logged;
    } cases[] = {
        {"http://a.b/login?user=1&token=t1&x=2", "http://a.b/login?user=1&token=***&x=2"},
        {"accessToken=t1&passWord=p1", "accessToken=***&passWord=***"},
        {R"({"login_token" : "a\"b","n":1,"password":"p"})", R"({"login_token" : "***","n":1,"password":"***"})"},
        {R"({"token":null,"tokens":"5"})", R"({"token":null,"tokens":"5"})"},
        {R"({"token" : 123,"password":-1.5e3})", R"({"token" : ***,"password":***})"},
        {R"({"data":"{\"token\":12,\"n\":1}"})", R"({"data":"{\"token\":***,\"n\":1}"})"},
        {R"({["token"] = "t1", password = 12, n = 1})", R"({["token"] = "***", password = *** n = 1})"},
        {"{token = 'a b', n = 1}", "{token = '***', n = 1}"},
        {R"({"data":"{\"token\":\"t1\",\"n\":1}","n":2})", R"({"data":"{\"token\":\"***","n":2})"},
        {R"("token":"\)", R"("token":"***)"},
        {"token=", "token=***"},
        {"no token", "no token"},
    };
    for (const auto& [text, logged] : cases) EXPECT_EQ(WithoutSecrets(text), logged);
}

}  // namespace
}  // namespace core
