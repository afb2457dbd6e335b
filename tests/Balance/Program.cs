// Replaced by the balancing tool.
Console.WriteLine(RulesContent.Read("content").m_Levels.Count);
