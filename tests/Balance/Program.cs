var w = System.Diagnostics.Stopwatch.StartNew();
try { RulesContent.Read("content"); } catch (ContentException e) { Console.WriteLine(e.Message); }
Console.WriteLine(w.ElapsedMilliseconds);
w.Restart();
try { RulesContent.Read("content"); } catch (ContentException) { }
Console.WriteLine(w.ElapsedMilliseconds);
