#include "engine/interface/look/FontFile.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

TEST(Font, KernsPairs) {
    Stage stage;
    auto& text = *stage.Show("text: TextMesh fontSize=100").Get<ui::TextMesh>();
    for (auto [first, second] : {std::pair("A", "V"), std::pair("T", "o"), std::pair("Г", "д")})
        EXPECT_LT(text.Measure(std::string(first) + second).x, text.Measure(first).x + text.Measure(second).x - 2)
            << first;
    EXPECT_FLOAT_EQ(text.Measure("11").x, 2 * text.Measure("1").x);
}

TEST(Font, WritesALetterAsItsScriptDoes) {
    Stage stage;
    const ui::Font& font = *ui::Font::Named("bold");
    const ui::Glyph &shown = font.Find(U'直'), &japanese = font.In(ui::Script::Japanese).Find(U'直');
    EXPECT_NE(shown.index, japanese.index);
    ui::Font::Prefer(ui::Script::Japanese);
    EXPECT_EQ(shown.index, japanese.index);
    EXPECT_NE(font.In(ui::Script::Chinese).Find(U'直').index, japanese.index);
    EXPECT_TRUE(font.In(ui::Script::Korean).Has(U'전'));
    EXPECT_TRUE(font.In(ui::Script::Vietnamese).Has(U'ệ'));
    EXPECT_THAT(stage.log, testing::IsEmpty());
}

TEST(Font, ThatIsMissingIsLoggedOnceAndAnotherStandsIn) {
    Stage stage;
    ui::FontFile::Named("Nobody's Handwriting", "Bold");
    EXPECT_NE(ui::FontFile::Named("Nobody's Handwriting", "Bold").IndexOf('A'), 0u);
    EXPECT_EQ(stage.Logged("Nobody's Handwriting Bold is not installed"), 1);
}

TEST(TextMesh, BreaksAsianLinesWhereTheirReadersWould) {
    Stage stage;
    auto& text = *stage.Show("text: TextMesh fontSize=100 wrap=true widest=300").Get<ui::TextMesh>();
    EXPECT_EQ(text.Measure("直直直。").x, text.Measure("直直").x);   // the full stop takes a letter along
    EXPECT_EQ(text.Measure("전투 시작").x, text.Measure("전투").x);  // between words
    EXPECT_EQ(text.Measure("攻撃ミニ").x, text.Measure("攻撃").x);
    text.SetWidest(500);
    EXPECT_EQ(text.Measure("この兵士ごとに").x, text.Measure("この兵士").x);  // between phrases
}

TEST(TextMesh, LeansAsAWholeOrNotAtAll) {
    Stage stage;
    auto& text = *stage.Show("text: TextMesh font=italic").Get<ui::TextMesh>();
    const auto widthOfLatin = [&](const std::string& asian) {
        return text.Measure("Ready" + asian).x - text.Measure(asian).x;
    };
    const float leaning = widthOfLatin(""), upright = widthOfLatin("업");
    text.SetFont(*ui::Font::Named("bold"));
    EXPECT_NE(leaning, upright);
    EXPECT_FLOAT_EQ(widthOfLatin(""), upright);
}

TEST(TextMesh, EndsBeforeATextThatNobodyReadsHoldsUpTheGame) {
    Stage stage;
    const auto& text = *stage.Show("text: TextMesh").Get<ui::TextMesh>();
    EXPECT_EQ(text.Measure(std::string(100'000, 'a')), text.Measure(std::string(200'000, 'a')));
}

/// Chat lines and names are written by other players.
FUZZ(TextMesh, Lay, "^Cff0000ffred ^c0f0fgreen ^^c <s>old</s> 攻撃ミニ ệ",
     "aWordThatIsTooLongForItsLineAndMustBeCut -- 1,000") {
    static Stage stage;
    static auto& text = *stage.Show("text: TextMesh colors=true wrap=true widest=200").Get<ui::TextMesh>();
    text.SetText(std::string(input));
    EXPECT_GE(text.Measure(input).x, 0);
}
