#include "engine/network/HttpDate.h"
#include "engine/network/Uri.h"
#include "engine/network/WebForm.h"
#include "support/Fuzz.h"

using namespace engine;

TEST(HttpDate, IsWrittenAndReadInItsFixedForm) {
    EXPECT_EQ(FormatHttpDate(784111777), "Sun, 06 Nov 1994 08:49:37 GMT");
    EXPECT_EQ(ParseHttpDate("Sun, 06 Nov 1994 08:49:37 GMT"), 784111777);
    EXPECT_FALSE(ParseHttpDate("yesterday"));
}

FUZZ(WebForm, Decode, "a=1&b=%C3%A9+x&a&=%4&%zz") {
    const WebForm form = WebForm::Decode(input);
    EXPECT_EQ(WebForm::Decode(form.Encoded()).Fields(), form.Fields());
}

FUZZ(Addresses, Read, "https://Ann:secret@example.com:8443/a?b#c", "http://[::1]:80/",
     "Sun, 06 Nov 1994 08:49:37 GMT") {
    static_cast<void>(ParseHttpDate(std::string(input)));
    if (const auto uri = Uri::Parse(std::string(input))) EXPECT_TRUE(uri->port >= 0 && uri->port <= 65535);
}
