/*
 * Checks how a wish in words becomes a picture of an entrance. Explain tells what was read, as
 * entries such as place:lake or animal:foxx2, which lets the tests judge the reading without
 * looking at pixels. Refuses judges the words alone, while Paint and PaintJpeg draw them. The last
 * test covers the premade pictures, which are found by their number.
 */
using SkiaSharp;

namespace Starveil.Entrances.Tests;

public sealed class EntranceArtistTests
{
    /// <summary>
    /// Contains leaves room for further entries and for the count after an animal, so the languages
    /// must agree on the four subjects but not on the entire result.
    /// </summary>
    [Theory]
    [InlineData("a lighthouse in a snowstorm at night, with two foxes")]
    [InlineData("Ein Leuchtturm im Schneesturm bei Nacht, mit zwei Füchsen")]
    [InlineData("UN PHARE dans une tempête de neige la nuit, avec deux renards")]
    [InlineData("吹雪の夜の灯台と二匹の狐")]
    [InlineData("눈보라 치는 밤의 등대와 여우 두 마리")]
    [InlineData("夜晚暴风雪中的灯塔和两只狐狸")]
    public void TheSameWishIsUnderstoodInEveryLanguage(string words)
    {
        var read = EntranceArtist.Explain(words);

        Assert.Contains("building:lighthouse", read);
        Assert.Contains("animal:fox", read);
        Assert.Contains("hour:night", read);
        Assert.Contains("weather:snow", read);
    }

    /// <summary>
    /// Equal demands that the lake is the whole result, so one castle or cat left over fails. The
    /// negation stands before the noun in some languages and after it in Japanese and Korean, and
    /// one negation can cover two nouns, as in the Chinese text.
    /// </summary>
    [Theory]
    [InlineData("not a castle, no cats, just a quiet lake")]
    [InlineData("ein See ohne Schloss und ohne schwarze Katzen")]
    [InlineData("un lac, pas de château ni de chats")]
    [InlineData("un lago sin castillo, sin gatos")]
    [InlineData("お城も猫もいない湖")]
    [InlineData("고양이가 없는 호수")]
    [InlineData("没有城堡和猫的湖")]
    public void NegatedWordsAreLeftOutOfThePicture(string words) => Assert.Equal("place:lake", EntranceArtist.Explain(words));

    // "No" means "in the" in Portuguese, a bar is not a "Bär", and "mare" is a horse in English but the sea in Italian.
    [Theory]
    [InlineData("um gato no jardim", "place:garden animal:catx1")]
    [InlineData("a bar", "building:shopx1")]
    [InlineData("ein Bär", "animal:bearx1")]
    [InlineData("a mare and a foal", "animal:horsex1")]
    [InlineData("una casa sul mare", "place:sea building:housex1")]
    [InlineData("🦊🦊🏰", "building:castlex1 animal:foxx2")]
    public void AmbiguousWordsAreReadInTheLanguageOfTheText(string words, string read) => Assert.Equal(read, EntranceArtist.Explain(words));

    /// <summary>
    /// The refused texts include disguises by digits and by spaces. The accepted ones contain the
    /// same words or characters in a harmless sense, or inside longer words such as bassoonist, so
    /// a plain search for parts of words would fail here.
    /// </summary>
    [Theory]
    [InlineData("a naked lady", true)]
    [InlineData("s3x", true)]
    [InlineData("f u c k", true)]
    [InlineData("Brüste", true)]
    [InlineData("une scène d'exécution au pistolet", true)]
    [InlineData("血まみれの扉", true)]
    [InlineData("a killer whale under a blood moon", false)]
    [InlineData("裸足で歩く浜辺", false)]
    [InlineData("the door of a classical bassoonist", false)]
    [InlineData("ein Fuchs mit buschigem Schwanz", false)]
    [InlineData("un jardin de grenades", false)]
    [InlineData("árboles desnudos", false)]
    public void OnlyOffensiveTextsAreRefused(string words, bool isRefused) => Assert.Equal(isRefused, EntranceArtist.Refuses(words));

    // Half an emoji is what a field with a limited length leaves of one.
    [Theory]
    [InlineData("")]
    [InlineData("?!")]
    [InlineData("fox \ud83d")]
    [InlineData("zzyzx qwrtp")]
    public void EveryTextBecomesAPicture(string words)
    {
        // Paint must neither throw nor return an odd size, even if it has no word to go by.
        using var picture = EntranceArtist.Paint(words);

        Assert.Equal((EntranceArtist.WIDTH, EntranceArtist.HEIGHT), (picture.Width, picture.Height));
    }

    [Fact]
    public void WordsAndSeedDecideThePicture()
    {
        var first = EntranceArtist.PaintJpeg("a tea house in a bamboo garden", seed: 3);

        // Capitals and punctuation don't change the picture, while another seed does. The encoded
        // results are compared, so painting and encoding must both be repeatable.
        Assert.Equal(first, EntranceArtist.PaintJpeg("A tea house, in a bamboo garden!", seed: 3));
        Assert.NotEqual(first, EntranceArtist.PaintJpeg("a tea house in a bamboo garden", seed: 4));
    }

    [Fact]
    public void EveryPremadeEntranceHasItsPicture()
    {
        // The numbers must run from 0 without gaps and in list order, because the files below are
        // looked up by number.
        Assert.Equal(Enumerable.Range(0, EntranceArtist.Premade.Count), EntranceArtist.Premade.Select(one => one.Number));
        Assert.All(EntranceArtist.Premade, one =>
        {
            // The codec gives the size from the image's header, without decoding the pixels.
            using var codec = SKCodec.Create(EntranceArtist.FileOf(one.Number));
            Assert.Equal((EntranceArtist.WIDTH, EntranceArtist.HEIGHT), (codec.Info.Width, codec.Info.Height));
        });
    }
}
