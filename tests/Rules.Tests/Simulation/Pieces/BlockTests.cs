/*
 * Checks single blocks without a board: the damage they take from boosters and matches, the events
 * they raise, and how they match, reset, read their size and measure distance. The helpers copy a
 * fresh template to cell (3, 5) with a chosen break value, make bombs to act as the source of a
 * hit, and wrap the call for a match. A block remembers which source has hit which of its cells,
 * so the order of hits within a test matters.
 */
namespace Starveil.Rules.Tests.Simulation;

public class BlockTests
{
    [Fact]
    public void ABoosterHurtsEachCellOfALargeBlockOnce()
    {
        // The crown reaches from (3, 5) down to (4, 4). Three of the five hits below count: the
        // bomb on each of two cells and the first twin on the corner, so 6 becomes 3.
        var crown = Copy(Element.CROWN, 6);
        var bomb = Source(1);
        var twin = Source(2, discoId: 9);
        var (corner, other) = (new Vector2Int(3, 5), new Vector2Int(4, 4));

        Assert.Equal(Piece.HIT_RESULT.MODIFY, crown.HitByBooster(1, bomb, corner));
        Assert.Equal(Piece.HIT_RESULT.ALREADY_HIT, crown.HitByBooster(1, bomb, corner));
        Assert.Equal(Piece.HIT_RESULT.MODIFY, crown.HitByBooster(1, bomb, other));

        // Boosters that one double disco made count as one source.
        Assert.Equal(Piece.HIT_RESULT.MODIFY, crown.HitByBooster(1, twin, corner));
        Assert.Equal(Piece.HIT_RESULT.ALREADY_HIT, crown.HitByBooster(1, Source(3, discoId: 9), corner));
        Assert.Equal(3, crown.GetBreakValue(0, 0));
    }

    // The events that a block raises, and the result of the hit: b for a hit by a booster, m by a match, h for either, D for destroyed.
    [Theory]
    [InlineData(Element.GIFT_BOX, 2, "hb", Piece.HIT_RESULT.MODIFY, "hm", Piece.HIT_RESULT.DESTROY)]
    [InlineData(Element.GIFT_BOX, 1, "hbDD", Piece.HIT_RESULT.DESTROY, "hm", Piece.HIT_RESULT.NONE)]
    [InlineData(Element.SAFE, 4, "hb", Piece.HIT_RESULT.NONE, "hm", Piece.HIT_RESULT.NONE)]
    [InlineData(Element.RED, 1, "hbDD", Piece.HIT_RESULT.DESTROY, "", Piece.HIT_RESULT.NONE)]
    public void HitEventsAreRaisedEvenWithoutDamage(Element id, int value, string boosterEvents, Piece.HIT_RESULT byBooster,
        string matchEvents, Piece.HIT_RESULT byMatch)
    {
        // The second hit meets the block as the first left it: a gift box of 2 is first modified
        // and then destroyed. A box that is already destroyed still raises its hit events, while a
        // destroyed gem raises none.
        var block = Copy(id, value);
        var events = "";
        block.m_OnBlockHit += (_, _, _, _) => events += "h";
        block.m_OnBlockHitByBooster += (_, _, _, _) => events += "b";
        block.m_OnBlockHitByMatch += (_, _, _, _) => events += "m";
        block.m_OnBlockDestroyed += (_, _, _, _) => events += "D";

        // Tuple elements are evaluated from left to right, so the events are read after the hit
        // has raised them. Swapping the two would compare the text from before the hit.
        Assert.Equal((byBooster, boosterEvents), (block.HitByBooster(1, Source(1), new Vector2Int(3, 5)), events));
        events = "";
        // A match that destroys the block adds a single D, so "hm" is padded to "hmD"; destruction
        // by a booster raises the event twice, hence the DD in the data.
        Assert.Equal((byMatch, matchEvents.PadRight(byMatch == Piece.HIT_RESULT.DESTROY ? 3 : 0, 'D')), (HitByMatch(block, Piece.COLOR.RED), events));

        events = "";
        // A locked block ignores both kinds of hit and raises nothing. The events are not cleared
        // in between, so the last check covers both hits.
        block.m_Locked = true;
        Assert.Equal(Piece.HIT_RESULT.NONE, block.HitByBooster(2, Source(2), new Vector2Int(3, 5)));
        Assert.Equal((Piece.HIT_RESULT.NONE, ""), (HitByMatch(block, Piece.COLOR.RED), events));
    }

    [Fact]
    public void AColouredBlockerIsOnlyHitByMatchesOfItsColour()
    {
        var gift = Copy(Element.BLUE_GIFT, 2);

        Assert.Equal(Piece.HIT_RESULT.NONE, HitByMatch(gift, Piece.COLOR.RED));
        Assert.Equal(Piece.HIT_RESULT.MODIFY, HitByMatch(gift, Piece.COLOR.BLUE));
    }

    [Fact]
    public void OnlyGemsOfTheSameColourMatch()
    {
        var red = Copy(Element.RED, 1);

        Assert.True(red.Matches(Copy(Element.RED, 1)));
        Assert.False(red.Matches(Copy(Element.BLUE, 1)));
        // Sharing a colour is not enough: a gem and a coloured gift do not match, whichever of
        // them is asked.
        Assert.False(red.Matches(Copy(Element.RED_GIFT, 1)));
        Assert.False(Copy(Element.RED_GIFT, 1).Matches(red));
        Assert.False(red.Matches(null));
    }

    [Fact]
    public void ABlockIsResetToItsFullValueOnce()
    {
        var box = Copy(Element.GIFT_BOX, 1);

        // The box starts at 1 and is restored to its full 3; the second call finds nothing to
        // restore and returns false.
        Assert.True(box.Reset());
        Assert.False(box.Reset());
        Assert.Equal(3, box.GetBreakValue(0, 0));
    }

    [Theory]
    [InlineData("3,2", 3, 2)]
    [InlineData("3", 0, 0)]
    [InlineData("3,x", 0, 0)]
    [InlineData("0,2", 0, 0)]
    public void TheSizeOfABlockIsReadFromTheLevel(string size, short width, short height)
    {
        var curtain = Copy(Element.CURTAIN, 1);
        curtain.SetExtraProperty("Size", size);

        // A width of 0 in the data marks a size that must be refused, with an error that quotes
        // the text. That covers a missing height, a height that is no number and a width of zero.
        if (width == 0)
        {
            Assert.Contains($"\"{size}\"", Assert.Throws<FormatException>(curtain.CheckInternalSize).Message);
            return;
        }
        curtain.CheckInternalSize();
        Assert.Equal((width, height), (curtain.GetWidth(), curtain.GetHeight()));
    }

    [Fact]
    public void TheDistanceToALargeBlockIsMeasuredToItsEdge()
    {
        var crown = Copy(Element.CROWN, 6);

        Assert.Equal(0, crown.Distance(4, 4));
        // The crown covers columns 3 and 4, so columns 5 and 6 lie between it and column 7.
        Assert.Equal(2, crown.Distance(7, 4));
    }

    /// <summary>
    /// Templates are ordered by id, so the id works as an index as long as no lower id is absent.
    /// The list is built anew for each copy, so tests share no template.
    /// </summary>
    private static Block Copy(Element id, int value)
    {
        var block = (Block)Elements.Templates()[(int)id].GetCopy(3, 5, 3, 5, 50, 0, 2);
        block.InitializeBreakableValue(value);
        return block;
    }

    /// <summary>
    /// Bombs with different ids but the same discoId, such as 2 and 3 with 9, count as one source
    /// for a cell.
    /// </summary>
    private static List<Piece> Source(long id, long discoId = -1)
    {
        var bomb = Elements.Templates()[(int)Element.BOMB].GetCopy(0, 0, 0, 0, id, 0, 2);
        bomb.m_DiscoId = discoId;
        return [bomb];
    }

    private static Piece.HIT_RESULT HitByMatch(Block block, Piece.COLOR color)
    {
        var cell = new Vector2Int(3, 5);
        return block.HitByMatch(color, 1, [], ref cell);
    }
}
